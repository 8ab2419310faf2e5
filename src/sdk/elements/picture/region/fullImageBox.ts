import type { Rect, Size } from '../../../kernel/base/PositionInfo'
import { centerOf } from '../../../kernel/utils/rectangles'
import { degree2Radians, originCoor2RotatedCoor2, rotatedCoor2OriginCoor } from '../../../kernel/utils/rotation'
import type { PictureRegion } from '../pictureRecords'
import { computeFullPicturePlacement } from './displayRegion'

/**
 * The box on the slide that the whole image would fill where the picture shows a part of it. Like the picture's own
 * box it is unturned: turned about its centre by the same angle, it lies right.
 */
export function fullImageBox(
  picture: Rect,
  rotation: number,
  image: { metaSize: Size; displayRegion?: PictureRegion },
): Rect {
  const { displayL, displayT, displayW, displayH } = computeFullPicturePlacement({
    ...picture,
    originWidth: image.metaSize.width,
    originHeight: image.metaSize.height,
    displayRegion: image.displayRegion,
  })
  const radians = degree2Radians(rotation)
  const center = centerOf(picture)
  const corner = originCoor2RotatedCoor2(picture.x + displayL, picture.y + displayT, center.x, center.y, radians)
  return {
    ...rotatedCoor2OriginCoor(corner.x, corner.y, displayW, displayH, radians),
    width: displayW,
    height: displayH,
  }
}
