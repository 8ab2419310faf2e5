import { afterEach, beforeEach, expect, test } from 'vitest'
import { PaintBrushMode } from './brush/PaintBrush'
import { PaintCanvas, type PaintCanvasOptions } from './PaintCanvas'

let board: PaintCanvas
const open = (options: PaintCanvasOptions = {}) => {
  document.body.innerHTML = '<canvas id="page"></canvas>'
  board = new PaintCanvas({ canvasId: 'page', width: 800, height: 600, openWorker: true, ...options })
}
beforeEach(() => open())
afterEach(() => board.dispose())

/** Draws a line with a pointer, from point to point. */
function draw(points: [x: number, y: number][], pointer: PointerEventInit = {}) {
  const { left, top } = board.canvas.wrapperEl.getBoundingClientRect()
  const send = (type: string, [x, y]: [number, number]) => {
    const place = { clientX: left + x, clientY: top + y, bubbles: true, isPrimary: true }
    board.canvas.upperCanvasEl.dispatchEvent(new PointerEvent(type, { pointerId: 1, ...place, ...pointer }))
  }
  send('pointerdown', points[0])
  for (const point of points.slice(1)) send('pointermove', point)
  send('pointerup', points.at(-1)!)
}
const ids = () => board.getObjects().map(({ id }) => id)
const inkAt = (x: number, y: number) => {
  const scale = board.canvas.getRetinaScaling()
  return board.canvas.contextContainer.getImageData(x * scale, y * scale, 1, 1).data[3] > 0
}
const pen = (color = '#ff0000', width = 6) => board.setBrushMode({ mode: PaintBrushMode.Pencil, color, width })
const eraser = () => board.setBrushMode({ mode: PaintBrushMode.Erase, width: 38, height: 57 })
const row = (y: number): [number, number][] => [
  [100, y],
  [250, y + 1],
  [500, y],
]

test('an eraser through the middle of a stroke leaves two new strokes in its place', async () => {
  await pen()
  for (const y of [100, 200, 300]) draw(row(y))
  const [first, cut, last] = ids()
  await eraser()
  draw([
    [300, 180],
    [300, 220],
  ])
  await expect.poll(() => ids().length).toBe(4)
  expect([ids()[0], ids()[3]]).toEqual([first, last])
  expect(ids()).not.toContain(cut)
  expect([inkAt(200, 200), inkAt(300, 200), inkAt(400, 200)]).toEqual([true, false, true])
})

test('two short flicks of the eraser in quick succession both erase', async () => {
  await pen()
  for (const y of [100, 300]) draw(row(y))
  await eraser()
  for (const y of [100, 300])
    draw([
      [300, y],
      [302, y],
    ])
  await expect.poll(() => ids().length).toBe(4)
})
