/*
 * Checks the cropping geometry with plain numbers, first on an unturned 400 × 300 image holding a
 * 200 × 100 box, then on a picture turned by 30 degrees. The upright cases go through one table of
 * drags, each beginning from the same box, so no case depends on another. The turned cases check a
 * round trip: from a stored region to the whole image, through a crop, and back to the same image.
 */
import { expect, test } from 'vitest'
import { degree2Radians, rotatePoint } from '../../../kernel/utils/rotation'
import { centerOf } from '../../../kernel/utils/rectangles'
import type { Point, Rect } from '../../../kernel/base/PositionInfo'
import type { PictureRegion } from '../pictureRecords'
import { fullImageBox } from '../region/fullImageBox'
import { cropHandles, keepBoxInImage, keepPointInImage, regionInBox, resizeCropBox, type CropHandle } from './cropBox'

const image: Rect = { x: 0, y: 0, width: 400, height: 300 }
const box: Rect = { x: 100, y: 100, width: 200, height: 100 }

/**
 * The pointer is first held within the image, as resizeCropBox expects, so a drag to 999, 999
 * arrives as 400, 300.
 */
function drag(handle: CropHandle, to: Point, isSquare = false): Rect {
  return resizeCropBox(box, { handle, pointer: keepPointInImage(to, image, 0), image, angle: 0, isSquare })
}

// Expected values are x, y, width and height. For 'w' at 390 the right side stays at 300; the
// width would be -90, so 54 is taken and x becomes 300 - 54 = 246. The square drawn to 400, 150
// would be 300 wide, but below y = 100 there is room for only 200.
for (const [what, result, expected] of [
  ['a corner follows the pointer', drag('nw', { x: 50, y: 80 }), [50, 80, 250, 120]],
  ['an edge moves alone', drag('e', { x: 350, y: 0 }), [100, 100, 250, 100]],
  ['the image is the limit', drag('se', { x: 999, y: 999 }), [100, 100, 300, 200]],
  ['across the opposite side a smallest box is left', drag('w', { x: 390, y: 0 }), [246, 100, 54, 100]],
  ['a square on request', drag('se', { x: 220, y: 290 }, true), [100, 100, 120, 120]],
  ['a square ends at the bottom of the image', drag('se', { x: 400, y: 150 }, true), [100, 100, 200, 200]],
  ['a square ends at the top of the image', drag('nw', { x: 0, y: 150 }, true), [100, 0, 200, 200]],
  ['edges know no squares', drag('s', { x: 0, y: 250 }, true), [100, 100, 200, 150]],
  ['the box stays in the image', keepBoxInImage({ ...box, x: 350, y: -20 }, image, 0), [200, 0, 200, 100]],
] as const)
  test(what, () => expect([result.x, result.y, result.width, result.height]).toEqual(expected))

// The pointer asks for a height of 20. The usual minimum of 54 doesn't fit into 30, so the minimum
// falls to 30 and the full height stays.
test('a low picture is never cropped to more than it has', () => {
  const banner: Rect = { x: 0, y: 0, width: 400, height: 30 }
  const pointer = { x: 300, y: 20 }
  const cropped = resizeCropBox(banner, { handle: 'se', pointer, image: banner, angle: 0, isSquare: false })
  expect([cropped.width, cropped.height]).toEqual([300, 30])
})

/**
 * Both regions below have the same bounds, half of the 800 × 400 pixels each way. The whole image
 * is thus 400 × 200 on the slide, at two pixels per unit.
 */
const picture: Rect = { x: 200, y: 100, width: 200, height: 100 }
const metaSize = { width: 800, height: 400 }

for (const displayRegion of [
  { _type: 'Rectangle', left: 100, top: 50, width: 400, height: 200 },
  { _type: 'Ellipse', centerX: 300, centerY: 150, radiusX: 200, radiusY: 100 },
] satisfies PictureRegion[])
  test(`a turned picture that is cropped keeps its image in place: ${displayRegion._type}`, () => {
    const rotation = 30
    const angle = degree2Radians(rotation)
    const whole = fullImageBox(picture, rotation, { metaSize, displayRegion })
    const options = { imageSize: metaSize, angle, cropType: displayRegion._type }
    // The type is text, which toBeCloseTo can't compare.
    const unchanged = Object.entries(regionInBox(picture, whole, options)).filter(([key]) => key !== '_type')
    for (const [key, value] of unchanged) expect(value).toBeCloseTo((displayRegion as any)[key])

    // The point is chosen on the upright picture and then turned with it. It lies 60 right of the
    // left side, which leaves a width of 200 - 60 = 140. rotatePoint takes degrees here, while
    // resizeCropBox takes radians.
    const pointer = rotatePoint({ x: 260, y: 120 }, rotation, centerOf(picture))
    const cropped = resizeCropBox(picture, { handle: 'nw', pointer, image: whole, angle, isSquare: false })
    const region = regionInBox(cropped, whole, options)
    const after = fullImageBox(cropped, rotation, { metaSize, displayRegion: region })
    for (const key of ['x', 'y', 'width', 'height'] as const) expect(after[key]).toBeCloseTo(whole[key])
    expect(cropped.width).toBeCloseTo(140)
  })

test('the cursors of the handles turn with the picture', () => {
  const first = (rotation: number) =>
    cropHandles(rotation)
      .map(({ cursor }) => cursor.replace('-resize', ''))
      .slice(0, 3)
  expect(first(0)).toEqual(['ew', 'nwse', 'ns'])
  // At 30 degrees the turn is floor(45 / 45) = 1, so each handle takes the next cursor in the
  // list.
  expect(first(30)).toEqual(['nwse', 'ns', 'nesw'])
})
