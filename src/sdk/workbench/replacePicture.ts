import type { PictureController } from '../elements/picture/PictureController'
import { DisplayRegionKind } from '../elements/picture/pictureRecords'
import { recordStep } from '../editing/history/recordStep'
import type { Rect, Size } from '../kernel/base/PositionInfo'
import { loadImage } from '../kernel/utils/pictures'
import { uriAdapter } from '../model/uriAdapter'
import { choosePicture } from './choosePicture'
import { host } from './host'

/** The largest part of the image, from its middle, that fills the frame without being stretched. */
export function coveringPart(image: Size, frame: Size): Rect {
  const scale = Math.min(image.width / frame.width, image.height / frame.height)
  const width = frame.width * scale
  const height = frame.height * scale
  return { x: (image.width - width) / 2, y: (image.height - height) / 2, width, height }
}

/** The new image takes the place and the frame of the old one. */
export async function replacePicture(id: string) {
  const { file } = await choosePicture()
  const { editor } = host()
  const picture = editor.stage.getElementModel(id)!.ctrlElement as unknown as PictureController
  const source = await uriAdapter.createUriByFile(file)
  const { width, height } = await loadImage(source.url)
  const part = coveringPart({ width, height }, picture.getPositionInfo())
  recordStep(() => {
    picture.setEditableProperty({ source })
    picture.setMetaData({ width, height }, file.size)
    picture.setDisplayRegion(DisplayRegionKind.Rectangle, part)
  })
}
