/*
 * Times the pen, the eraser and undo on pages full of generated strokes. Each test repeats its
 * work and reports a typical or near-worst time as `figure` beside a `floor` to compare it with:
 * the plain library, a fixed number of milliseconds or a bare redraw. Setup stays outside the
 * timed parts of the pen and eraser tests, since loading a page would drown what they measure.
 */
import { fabric } from 'fabric'
import { expect, test, vi } from 'vitest'
import { medianMs, report } from '../../../../../tools/benchmark'
import { PaintBrushMode } from './brush/PaintBrush'
import type { PathCommand } from './data/PaintRecord'
import { sweptOutline } from './ErasePath'
import { PaintCanvas } from './PaintCanvas'
import { PaintWorkerTasks } from './worker/PaintWorkerTasks'

const frameMs = 1000 / 60
const nextFrame = () => new Promise<number>((resolve) => requestAnimationFrame(resolve))

/** A handwritten line of 60 curves. */
const strokeAt = (index: number): PathCommand[] => {
  // Ten strokes to a row: index 123 starts at x = 20 + 3 * 120 = 380 and y = 20 + 12 * 7 = 104.
  // Even index 999 starts at (1100, 713) and so fits a page of 1280 by 800.
  const [left, top] = [20 + (index % 10) * 120, 20 + Math.floor(index / 10) * 7]
  const path: PathCommand[] = [['M', left, top]]
  for (let step = 1; step <= 60; step++)
    path.push(['Q', left + step * 1.6 - 0.8, top + 6 * Math.sin(step), left + step * 1.6, top + 5 * Math.cos(step)])
  return path
}

function openPage(strokes: number) {
  // This also removes the elements of an earlier page, so the id stays unique.
  document.body.innerHTML = '<canvas id="page"></canvas>'
  const board = new PaintCanvas({ canvasId: 'page', width: 1280, height: 800, openWorker: true })
  const objects = Array.from({ length: strokes }, (_, index) => ({
    type: 'path',
    path: strokeAt(index),
    strokeWidth: 3,
  }))
  board.importPaintData({ importType: 'json', paintData: { objs: { objects: objects as never } } })
  return board
}

/** Moves a pressed pointer in circles, one move a frame, and notes how long each move and each frame takes. */
async function drawFor(target: Element, [press, drag, lift]: string[], frames: number) {
  const send = (type: string, step: number) => {
    const place = { clientX: 600 + 300 * Math.sin(step / 15), clientY: 400 + 300 * Math.cos(step / 15) }
    // Moves have to bubble: during a press the library listens on the document.
    const options = { ...place, bubbles: true, isPrimary: true, pointerId: 1, button: 0, buttons: 1 }
    target.dispatchEvent(new PointerEvent(type, options))
  }
  send(press, 0)
  const moves: number[] = []
  const gaps: number[] = []
  let before = await nextFrame()
  for (let step = 1; step <= frames; step++) {
    // Listeners run inside the dispatch, so this covers their work; what they put off to the next
    // frame shows in `gaps` instead.
    const start = performance.now()
    send(drag, step)
    moves.push(performance.now() - start)
    const now = await nextFrame()
    gaps.push(now - before)
    before = now
  }
  send(lift, frames)
  // Of 300 sorted times this takes index 285, which leaves the 14 slowest out.
  const slow = (times: number[]) => times.toSorted((a, b) => a - b)[Math.floor(times.length * 0.95)]
  // A gap above 25 ms counts as one dropped frame, however long it is.
  return { moveMs: slow(moves), dropped: gaps.filter((ms) => ms > 1.5 * frameMs).length }
}
const pointer = ['pointerdown', 'pointermove', 'pointerup']

test('the pen keeps up with the screen on a page of 1,000 strokes', { timeout: 60_000 }, async (context) => {
  const board = openPage(1000)
  await board.setBrushMode({ mode: PaintBrushMode.Pencil, color: '#ffffff', width: 3 })
  const redraw = vi.spyOn(board.canvas, 'renderAll')
  const own = await drawFor(board.canvas.upperCanvasEl, pointer, 300)
  // Holds from the press to the lift: a finished stroke must not cause a redraw of the whole page
  // either.
  expect(redraw).not.toHaveBeenCalled()

  const element = board.canvas.wrapperEl.parentElement!.appendChild(document.createElement('canvas'))
  const options = { width: 1280, height: 800, isDrawingMode: true, enablePointerEvents: true, renderOnAddRemove: false }
  const plain = new fabric.Canvas(element, options)
  plain.add(...board.getObjects())
  plain.renderAll()
  // Once hidden, the first canvas takes up no room, and the second moves up to where the same
  // pointer places fall on it.
  board.canvas.wrapperEl.hidden = true
  await nextFrame()
  const library = await drawFor(plain.getSelectionElement(), pointer, 300)
  board.dispose()
  report(context, {
    name: 'one move of the pen, slowest but 5 %',
    figure: own.moveMs,
    floor: library.moveMs,
    unit: 'ms',
  })
  report(context, { name: 'frames dropped in 300', figure: own.dropped, floor: library.dropped, unit: 'frames' })
})

test('erasing among 500 strokes', { timeout: 60_000 }, async (context) => {
  const board = openPage(500)
  const records = board.canvas.toRecords()
  const size = { width: 38, height: 57 }
  // Four joined steps of 12 pixels each way, from (400, 200) to (448, 248).
  const batch = [0, 1, 2, 3].map((step) => {
    const from = { x: 400 + step * 12, y: 200 + step * 12 }
    return sweptOutline(from, { x: from.x + 12, y: from.y + 12 }, size)
  })
  const reset = { paint: { type: 'process_data', operate: 'reset', objs: records } } as const
  const workerTimes: number[] = []
  let answer: ReturnType<PaintWorkerTasks['answer']> | undefined
  for (let run = 0; run < 30; run++) {
    // Each run erases from untouched strokes, loaded before the clock starts; reused tasks would
    // already have the cuts.
    const tasks = new PaintWorkerTasks()
    tasks.answer(reset)
    const start = performance.now()
    answer = tasks.answer({ paint: { type: 'process_move', erasePath: batch } })
    workerTimes.push(performance.now() - start)
  }
  const worker = workerTimes.toSorted((a, b) => a - b)[15]

  const pageTimes: number[] = []
  for (let run = 0; run < 15; run++) {
    const page = openPage(500)
    const { key } = page.getObjects()[0]
    const first = records[0].key
    const { productData } = (answer as { paint: { productData: any[] } }).paint
    // Keys count on across pages, so the cuts carry those of the first page. Shifting them by the
    // distance between the first keys finds the same strokes here: with first keys 1 and 501, key
    // 37 becomes 537. This needs both pages to number their strokes in the same order without
    // gaps.
    const cuts = productData.map((cut) => ({ ...cut, obj: { ...cut.obj, key: cut.obj.key - first + key } }))
    const start = performance.now()
    ;(page as any).geometry.exchangeErased(cuts)
    pageTimes.push(performance.now() - start)
    page.dispose()
  }
  board.dispose()
  const page = pageTimes.toSorted((a, b) => a - b)[7]
  report(context, { name: 'an erase batch in the worker', figure: worker, floor: 16, unit: 'ms' })
  report(context, { name: 'an erase batch on the page', figure: page, floor: 4, unit: 'ms' })
})

test('undo on a page of 1,000 strokes', async (context) => {
  const board = openPage(1000)
  // Undo is imitated by exporting the page, dropping the last stroke and importing the rest.
  const figure = await medianMs(40, () => {
    const paintData = board.exportPaintData({ exportType: 'json', option: { clearSelect: true } })
    paintData.objs.objects!.pop()
    board.importPaintData({ importType: 'json', paintData })
  })
  // One stroke goes with each call, so this expects 44 calls, four more than the 40 asked for.
  expect(board.getObjects()).toHaveLength(1000 - 44)
  const floor = await medianMs(40, () => board.renderAll())
  board.dispose()
  report(context, { name: 'undo', figure, floor, unit: 'ms' })
})
