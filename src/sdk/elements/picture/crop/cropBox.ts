import type { Point, Rect, Size } from '../../../kernel/base/PositionInfo'
import { centerOf } from '../../../kernel/utils/rectangles'
import {
  calCoorFromRaotatedMatrixCoor,
  calCoorInRotatedMatrix,
  originCoor2RotatedCoor,
  rotatedCoor2OriginCoor,
  rotatedCoor2OriginCoor2,
} from '../../../kernel/utils/rotation'
import type { PictureRegion } from '../pictureRecords'
import { regionIn } from '../region/displayRegion'

/**
 * Geometry of the cropping tool. The image and the box in it are turned by the same angle, each about its own centre.
 * So sizes and limits are worked out in the aligned frame: the slide turned back by that angle about its origin, where
 * both lie straight. Angles are in radians.
 */

export type CropHandle = 'n' | 'ne' | 'e' | 'se' | 's' | 'sw' | 'w' | 'nw'

/** In slide units. Only where the image has less room, a side may be shorter. */
const SMALLEST_SIDE = 54

const within = (value: number, low: number, high: number) => Math.min(Math.max(value, low), high)

/** The box in the aligned frame. */
function align({ x, y, width, height }: Rect, angle: number): Rect {
  const corner = originCoor2RotatedCoor(x, y, width, height, angle)
  return { ...calCoorInRotatedMatrix(corner.x, corner.y, angle), width, height }
}

/** The way back. */
function unalign({ x, y, width, height }: Rect, angle: number): Rect {
  const corner = calCoorFromRaotatedMatrixCoor(x, y, angle)
  return { ...rotatedCoor2OriginCoor(corner.x, corner.y, width, height, angle), width, height }
}

/** The nearest point of the image. */
export function keepPointInImage(point: Point, image: Rect, angle: number): Point {
  const limits = align(image, angle)
  const { x, y } = calCoorInRotatedMatrix(point.x, point.y, angle)
  return calCoorFromRaotatedMatrixCoor(
    within(x, limits.x, limits.x + limits.width),
    within(y, limits.y, limits.y + limits.height),
    angle,
  )
}

/** Moves the box back into the image. */
export function keepBoxInImage(box: Rect, image: Rect, angle: number): Rect {
  const limits = align(image, angle)
  const { x, y, width, height } = align(box, angle)
  const place = {
    x: within(x, limits.x, limits.x + limits.width - width),
    y: within(y, limits.y, limits.y + limits.height - height),
  }
  return unalign({ ...place, width, height }, angle)
}

interface Resize {
  handle: CropHandle
  /** On the slide, within the image. */
  pointer: Point
  image: Rect
  angle: number
  /** Corners only. */
  isSquare: boolean
}

/** Draws an edge or a corner of the box to the pointer. The opposite side stays. */
export function resizeCropBox(box: Rect, { handle, pointer, image, angle, isSquare }: Resize): Rect {
  const before = align(box, angle)
  const to = calCoorInRotatedMatrix(pointer.x, pointer.y, angle)
  const right = before.x + before.width
  const bottom = before.y + before.height
  const [isLeft, isTop] = [handle.includes('w'), handle.includes('n')]

  const limits = align(image, angle)
  const room = {
    width: isLeft ? right - limits.x : limits.x + limits.width - before.x,
    height: isTop ? bottom - limits.y : limits.y + limits.height - before.y,
  }
  const leastWidth = Math.min(SMALLEST_SIDE, room.width)
  const leastHeight = Math.min(SMALLEST_SIDE, room.height)

  let { width, height } = before
  if (isLeft) width = Math.max(right - to.x, leastWidth)
  if (handle.includes('e')) width = Math.max(to.x - before.x, leastWidth)
  if (isTop) height = Math.max(bottom - to.y, leastHeight)
  if (handle.includes('s')) height = Math.max(to.y - before.y, leastHeight)
  if (isSquare && handle.length === 2) width = height = Math.min(width, room.height)
  const corner = { x: isLeft ? right - width : before.x, y: isTop ? bottom - height : before.y }
  return unalign({ ...corner, width, height }, angle)
}

/** Where the corner of the box lies when the whole image is turned back about its centre. */
export function cornerInImage({ x, y, width, height }: Rect, image: Rect, angle: number): Point {
  const corner = originCoor2RotatedCoor(x, y, width, height, angle)
  const center = centerOf(image)
  return rotatedCoor2OriginCoor2(corner.x, corner.y, center.x, center.y, angle)
}

/** The part of the image in the box, in pixels of the image. */
export function regionInBox(
  box: Rect,
  image: Rect,
  { imageSize, angle, cropType }: { imageSize: Size; angle: number; cropType: PictureRegion['_type'] },
): PictureRegion {
  const scaleX = imageSize.width / image.width
  const scaleY = imageSize.height / image.height
  const corner = cornerInImage(box, image, angle)
  const bounds = {
    left: (corner.x - image.x) * scaleX,
    top: (corner.y - image.y) * scaleY,
    width: box.width * scaleX,
    height: box.height * scaleY,
  }
  return regionIn(bounds, cropType)
}

const handles: CropHandle[] = ['e', 'se', 's', 'sw', 'w', 'nw', 'n', 'ne']
const cursors = ['ew', 'nwse', 'ns', 'nesw', 'ew', 'nwse', 'ns', 'nesw']

/** The handles in drawing order. Their cursors turn with the picture. `rotation` is in degrees. */
export function cropHandles(rotation: number): { handle: CropHandle; cursor: string }[] {
  const turn = Math.floor((rotation + 15) / 45)
  return handles.map((handle, index) => ({ handle, cursor: `${cursors[(((turn + index) % 8) + 8) % 8]}-resize` }))
}
