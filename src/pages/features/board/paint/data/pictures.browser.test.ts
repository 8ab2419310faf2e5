/*
 * Runs the board in a real browser and checks its pictures by their pixels. Each test gets a fresh
 * black page of 1280 x 720, puts white ink or a photo on it, and mostly exports the result for
 * look() to decode and sample. White on black is what lets a single colour channel tell ink from
 * paper.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { PaintBrushMode } from '../brush/PaintBrush'
import type { PathCommand } from './PaintRecord'
import { PaintCanvas } from '../PaintCanvas'

let board: PaintCanvas
beforeEach(() => {
  // The photo is itself a canvas, so its size comes from its attributes and nothing has to load
  // first.
  document.body.innerHTML = '<canvas id="page"></canvas><canvas id="photo" width="1920" height="1080"></canvas>'
  board = new PaintCanvas({ canvasId: 'page', width: 1280, height: 720, backgroundColor: '#000000' })
})
afterEach(() => board.dispose())

const bar = (x: number, y: number, width = 100): PathCommand[] => [
  ['M', x, y],
  ['L', x + width, y],
]
const draw = (path: PathCommand[]) => board.createPathObject(path, { stroke: '#ffffff', strokeWidth: 20 })

/** The size of a picture, and whether there is white ink at some of its points. */
async function look(url: string, ...points: [x: number, y: number][]) {
  const picture = new Image()
  picture.src = url
  await picture.decode()
  const { naturalWidth: width, naturalHeight: height } = picture
  const context = Object.assign(document.createElement('canvas'), { width, height }).getContext('2d')!
  context.drawImage(picture, 0, 0)
  // Red above 128 counts as ink, which leaves room for the small errors of a JPEG.
  return [width, height, ...points.map(([x, y]) => context.getImageData(x, y, 1, 1).data[0] > 128)]
}

// Two thirds of 1280 x 720 is 853.33 x 480, which the photo fills at a scale of 0.444; (1280 -
// 853.33) / 2 gives the left of 213.
test('a picture of the page lies in the middle, made to fit', () => {
  const photo = board.addImage({ elementId: 'photo' })!
  const { left, top, width, height } = photo.getBoundingRect(true)
  expect([left, top, width, height].map(Math.round)).toEqual([213, 120, 853, 480])
  expect(board.addImage({ elementId: 'nothing' })).toBeUndefined()
})

test('the halves of a board are two pictures', async () => {
  draw(bar(100, 100))
  // For halves exportImage takes useDpi as true unless told otherwise; the sizes below count on
  // plain pixels.
  const [left, right] = board.exportPaintData({ exportType: 'image', mode: 'double', option: { useDpi: false } })
  expect(await look(left, [150, 100])).toEqual([640, 720, true])
  expect(await look(right, [150, 100])).toEqual([640, 720, false])
})

test('one picture holds all of a drawing, also what lies out of view', async () => {
  expect(await look(board.getRoamImage()[0], [150, 100])).toEqual([1280, 720, false])
  draw(bar(100, 100))
  expect(await look(board.getRoamImage()[0], [150, 100])).toEqual([1280, 720, true])
  // Ink now runs from 90 to 2510, so the scale is 1280 / (2420 + 2 * 10) = 0.525, and the bars
  // land at about 5 to 68 and 1212 to 1275, at half height.
  draw(bar(2400, 100))
  // The drawing is 2420 wide now and lies in the middle of the picture.
  expect(await look(board.getRoamImage()[0], [30, 360], [1250, 360], [640, 360])).toEqual([
    1280,
    720,
    true,
    true,
    false,
  ])
})

test('a pattern is painted in the colour of the brush', async () => {
  // Stripes of four pixels, with gaps as wide.
  const stripes = Object.assign(document.createElement('canvas'), { width: 8, height: 8 })
  stripes.getContext('2d')!.fillRect(0, 0, 4, 8)
  const pattern = { mode: PaintBrushMode.Pattern, brush: { url: stripes.toDataURL() } }
  await expect(board.setBrushMode({ ...pattern, color: 'red' })).rejects.toThrow('rgb()')
  await board.setBrushMode({ ...pattern, color: 'rgb(255, 255, 255)' })
  board.onMouseDown({ id: 1, type: PaintBrushMode.Pattern, x: 96, y: 96, width: 20 })
  board.onMouseMove({ id: 1, type: PaintBrushMode.Pattern, x: 200, y: 96 })
  board.onMouseUp({ id: 1 })
  const picture = board.exportPaintData({ exportType: 'image', mode: 'pencil', option: { format: 'image/png' } })
  // 162 is 20 * 8 + 2 and lies in a stripe; 166 is 20 * 8 + 6 and lies in a gap.
  expect(await look(picture as string, [162, 96], [166, 96])).toEqual([1280, 720, true, false])
})
