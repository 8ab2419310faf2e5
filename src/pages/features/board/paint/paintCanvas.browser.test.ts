/*
 * Drives a PaintCanvas in a browser through pointer events sent to its upper canvas, then checks
 * the list of objects, the selection and single pixels. A new board is opened before each test and
 * disposed after it, and the helpers read the shared variable, so they also work on a board that a
 * test opens itself. Cuts and lasso results come from a worker, so they are polled with count and
 * selected, while drawing is checked at once.
 */
import { afterEach, beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { PaintBrushMode } from './brush/PaintBrush'
import type { PathCommand } from './data/PaintRecord'
import type { PaintWorker } from './worker/PaintWorker'
import { PaintCanvas, type PaintCanvasOptions } from './PaintCanvas'

type Place = [x: number, y: number]

let board: PaintCanvas
const open = (options: PaintCanvasOptions = {}) => {
  // Replaces the whole page, so a test that opens a second board disposes the first one before
  // this runs.
  document.body.innerHTML = '<canvas id="page"></canvas>'
  board = new PaintCanvas({ canvasId: 'page', width: 800, height: 600, openWorker: true, ...options })
}
beforeEach(() => open())
afterEach(() => board.dispose())

function send(type: string, [x, y]: Place, pointer: PointerEventInit = {}) {
  // Places are counted from the corner of the canvas wrapper, so they stay right wherever the page
  // puts the canvas. The fields of the given pointer come last and win, for example its id over
  // the default 1.
  const { left, top } = board.canvas.wrapperEl.getBoundingClientRect()
  const place = { clientX: left + x, clientY: top + y, bubbles: true, isPrimary: true }
  board.canvas.upperCanvasEl.dispatchEvent(new PointerEvent(type, { pointerId: 1, ...place, ...pointer }))
}
/** Moves a pressed pointer from place to place. */
function draw(places: Place[], pointer?: PointerEventInit) {
  // With a single place there is no move: the pointer goes down and up on the same spot, as a
  // click does.
  send('pointerdown', places[0], pointer)
  for (const place of places.slice(1)) send('pointermove', place, pointer)
  send('pointerup', places.at(-1)!, pointer)
}
/** An almost straight line from left to right. */
const row = (y: number): Place[] => [
  [100, y],
  [250, y + 1],
  [500, y],
]
const rowPath = (y: number): PathCommand[] => [
  ['M', 100, y],
  ['L', 500, y],
]
const boxPath = (left: number, top: number, right: number, bottom: number): Place[] => [
  [left, top],
  [right, top],
  [right, bottom],
  [left, bottom],
  [left, top + 5],
]

const pen = () => board.setBrushMode({ mode: PaintBrushMode.Pencil, color: '#ff0000', width: 6 })
const eraser = () => board.setBrushMode({ mode: PaintBrushMode.Erase, width: 38, height: 57 })
const lasso = () => board.setBrushMode({ mode: PaintBrushMode.Select })
const ids = () => board.getObjects().map(({ id }) => id)
/**
 * Gives back a poll, so it must be awaited together with its matcher, as in await count().toBe(4).
 */
const count = () => expect.poll(() => board.getObjects().length)
const selected = () => expect.poll(() => board.getActiveObjects().map(({ id }) => id))
/**
 * Looks at the alpha of one pixel of the bitmap, which is larger than the canvas on a dense
 * screen: at a scaling of 2, place 300 is pixel 600. The zoom of the view is not counted in.
 */
const hasInk = (x: number, y: number, context = board.canvas.contextContainer) => {
  const scale = board.canvas.getRetinaScaling()
  return context.getImageData(x * scale, y * scale, 1, 1).data[3] > 0
}
/**
 * Works by taking the last object out of an export and loading the rest again. On an empty board
 * there is nothing to pop and the same empty list is loaded.
 */
const undo = () => {
  const paintData = board.exportPaintData({ exportType: 'json', option: { clearSelect: true } })
  paintData.objs.objects!.pop()
  board.importPaintData({ importType: 'json', paintData })
}

test('an eraser through the middle of a stroke leaves two new strokes in its place', async () => {
  await pen()
  for (const y of [100, 200, 300]) draw(row(y))
  const [first, cut, last] = ids()
  await eraser()
  draw([
    [300, 180],
    [300, 220],
  ])
  // Three strokes, of which one becomes two: 3 - 1 + 2 = 4. The pieces take the index of the cut
  // stroke, so the untouched ones are still at 0 and 3.
  await count().toBe(4)
  expect([ids()[0], ids()[3]]).toEqual([first, last])
  expect(ids()).not.toContain(cut)
  expect([hasInk(200, 200), hasInk(300, 200), hasInk(400, 200)]).toEqual([true, false, true])
})

test('a stroke ends with the window that is hidden under the pen', async () => {
  await pen()
  send('pointerdown', [100, 100])
  send('pointermove', [200, 100])
  document.dispatchEvent(new Event('visibilitychange'))
  // This move would draw from (200, 100) down to (200, 300). A pixel halfway on the top canvas
  // shows that it drew nothing.
  send('pointermove', [200, 300])
  expect([board.getObjects().length, hasInk(150, 100), hasInk(200, 200, board.canvas.contextTop)]).toEqual([
    1,
    true,
    false,
  ])
})

test('the second click of the double click that opens the board leaves no dot, a later click does', async () => {
  await pen()
  // The clock stands still at 10,000, so the first click comes 0 ms after the page's visibility
  // event. At 11,000 a whole second has passed and the same click leaves a dot.
  const now = vi.spyOn(performance, 'now').mockReturnValue(10_000)
  // Restores the clock even when an expectation fails, so later tests don't run on a frozen one.
  onTestFinished(() => now.mockRestore())
  document.dispatchEvent(new Event('visibilitychange'))
  draw([[100, 100]])
  expect(board.getObjects()).toHaveLength(0)
  now.mockReturnValue(11_000)
  draw([[100, 100]])
  expect(board.getObjects()).toHaveLength(1)
})

test('two short flicks of the eraser in quick succession both erase', async () => {
  await pen()
  for (const y of [100, 300]) draw(row(y))
  await eraser()
  // Nothing is awaited between the flicks, so the second one is over before the page can handle an
  // answer to the first.
  for (const y of [100, 300])
    draw([
      [300, y],
      [302, y],
    ])
  await count().toBe(4)
})

test('erasing goes on when the worker has failed', async () => {
  await pen()
  for (const y of [100, 200]) draw(row(y))
  // The cast reaches through private fields, because the board offers no way to make its worker
  // fail.
  const { worker } = (board as unknown as { geometry: { worker: PaintWorker } }).geometry
  // A path of null has no map to call, so the worker throws while erasing. The page then starts a
  // new worker, which must get both strokes again before the eraser can cut them into four pieces.
  worker.postMessageToWorker({ paint: { type: 'process_move', erasePath: null! } })
  await eraser()
  draw([
    [300, 80],
    [300, 150],
    [300, 220],
  ])
  await count().toBe(4)
})

test('a stroke that was moved is erased and selected where it lies now', async () => {
  const stroke = board.createPathObject(rowPath(100), { strokeWidth: 6 })
  await lasso()
  draw(boxPath(50, 50, 550, 150))
  await selected().toEqual([stroke.id])
  // A selected stroke is lifted: its ink leaves the main canvas and shows on the top one.
  expect([hasInk(300, 100), hasInk(300, 100, board.canvas.contextTop)]).toEqual([false, true])
  // Starts on the selected stroke, so this drags it 200 down, from y = 100 to y = 300.
  draw([
    [200, 100],
    [200, 200],
    [200, 300],
  ])
  // A lasso around an empty corner takes nothing, which drops the selection and puts the stroke
  // back where it was dragged.
  draw(boxPath(20, 20, 40, 40))
  await selected().toEqual([])
  expect([hasInk(300, 100), hasInk(300, 300)]).toEqual([false, true])

  draw(boxPath(50, 50, 550, 150))
  // Answers come in order: this one shows that the lasso before took nothing.
  draw(boxPath(50, 250, 550, 350))
  await selected().toEqual([stroke.id])
  await eraser()
  draw([
    [300, 290],
    [300, 310],
  ])
  await count().toBe(2)
  expect([hasInk(200, 300), hasInk(300, 300)]).toEqual([true, false])
})

test('two fingers draw at once and a palm erases', async () => {
  board.dispose()
  open({ concurrentFinger: true, handErase: true })
  await pen()
  const fingers = [1, 2].map((pointerId) => ({ pointerId, pointerType: 'touch', width: 10, height: 10 }))
  const lines = [row(100), row(300)]
  // Each step is sent for both fingers before the next one, so the two strokes grow side by side.
  for (const step of [0, 1, 2])
    fingers.forEach((finger, index) => send(step ? 'pointermove' : 'pointerdown', lines[index][step], finger))
  fingers.forEach((finger, index) => send('pointerup', lines[index][2], finger))
  expect([hasInk(200, 100), hasInk(200, 300), ids().length]).toEqual([true, true, 2])

  // The pencil is still set, so it is the large contact that makes this touch erase. It crosses
  // both rows and turns two strokes into four.
  const palm = { pointerId: 3, pointerType: 'touch', width: 600, height: 600, pressure: 0.9 }
  draw(
    [
      [300, 90],
      [300, 310],
    ],
    palm,
  )
  await count().toBe(4)
})

test('two fingers zoom the view, and what the first one had begun to draw is gone', async () => {
  board.dispose()
  open({ openRoam: true })
  await pen()
  const finger = (pointerId: number) => ({ pointerId, pointerType: 'touch' })
  send('pointerdown', [300, 300], finger(1))
  send('pointerdown', [400, 300], finger(2))
  // The fingers go from 100 to 200 apart, which makes a factor of 2.
  send('pointermove', [500, 300], finger(2))
  send('pointerup', [300, 300], finger(1))
  send('pointerup', [500, 300], finger(2))
  expect([board.canvas.getZoom(), ids()]).toEqual([2, []])
  expect(document.querySelector('.canvas_zoom_tooltip')?.textContent).toBe('200%')
})

test('undo takes the topmost object, also after an erase, and leaves the view', async () => {
  await pen()
  for (const y of [100, 200]) draw(row(y))
  await eraser()
  draw([
    [300, 195],
    [300, 205],
  ])
  await count().toBe(3)
  board.zoomEventToRender({ x: 0, y: 0 }, 2, true)
  const [first, left] = ids()
  undo()
  expect([ids(), board.canvas.getZoom()]).toEqual([[first, left], 2])
  // Together with the undo above these are four for three objects, so the last one runs on an
  // empty board.
  undo()
  undo()
  undo()
  expect(ids()).toEqual([])
})

test('halves that share the id of one stroke are erased one by one', async () => {
  board.createPathObject(rowPath(100), { id: 'whole', strokeWidth: 6 })
  board.exchangeHorizontal()
  expect(ids()).toEqual(['whole', 'whole'])
  await eraser()
  draw([
    [600, 80],
    [600, 120],
  ])
  // Only one of the halves lies at x = 600. It gives two pieces with ids of their own, so 1 + 2 =
  // 3 objects are left and one of them is still called whole.
  await count().toBe(3)
  expect(ids().filter((id) => id === 'whole')).toHaveLength(1)
})

test('a snapshot holds selected strokes where they lie and loads into another canvas', async () => {
  const strokes = [100, 200].map((y) => board.createPathObject(rowPath(y), { strokeWidth: 6 }))
  board.createSelectObjects(strokes)
  // The box of the selection starts at 97, half a stroke width above the row at 100. A top of 297
  // therefore moves the rows from 100 and 200 to 300 and 400.
  board.getActiveObject()!.set({ top: 297 })
  // The trip through JSON shows that the snapshot is plain data and shares no objects with the old
  // board.
  const paintData = JSON.parse(JSON.stringify(board.exportSnapShoots()))
  board.dispose()
  open()
  board.importPaintData({ importType: 'json', paintData })
  expect(ids()).toEqual(strokes.map(({ id }) => id))
  expect([100, 200, 300, 400].map((y) => hasInk(300, y))).toEqual([false, false, true, true])
})

test('rotating turns the drawing about the middle of the canvas', () => {
  board.createPathObject(rowPath(100), { strokeWidth: 6 })
  board.rotatePaint(90)
  // 200 above the middle becomes 200 to the right of it.
  expect([hasInk(600, 50), hasInk(600, 350), hasInk(300, 100)]).toEqual([true, true, false])
})

test('a clone is a stroke of its own', async () => {
  const stroke = board.createPathObject(rowPath(100), { strokeWidth: 6 })
  board.renderElementToTopCanvas(stroke)
  const [clone] = board.clone()
  expect(clone.id).not.toBe(stroke.id)
  await eraser()
  draw([
    [300, 140],
    [300, 160],
  ])
  // Only the clone is cut, so the original and two pieces remain.
  await count().toBe(3)
  expect([hasInk(200, 100), hasInk(300, 150)]).toEqual([true, false])
})
