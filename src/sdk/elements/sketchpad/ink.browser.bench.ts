/*
 * Measures how long pen and eraser take on a slide that is already full of ink: the moves, the end
 * of the line, and undo with redo. The strokes are put straight into the model and drawn once;
 * after that, synthetic pointer events drive the canvas. Reading back one pixel closes each
 * timing, and the figures are held against the length of a frame at 60 Hz.
 */
import { expect, test } from 'vitest'
import { medianMs, report } from '../../../../tools/benchmark'
import { IHistoryService } from '../../kernel/ids/IHistoryService'
import { IModelService } from '../../kernel/ids/IModelService'
import { ISketchpadService, sketchpadId, type SketchpadTool } from '../../kernel/ids/ISketchpadService'
import { pointerStage } from '../../testing/pointerStage'
import type { InkChunk } from './ink/inkRecords'
import { SketchpadComponent } from './SketchpadComponent'
import type { SketchpadModel } from './SketchpadModel'

const STROKES = 500
const POINTS = 100
const FRAME_MS = 1000 / 60

/**
 * Waves in 25 rows of 20. Each is 49.5 wide at a distance of 60 and swings by 10 either way in
 * rows 28 apart, so they fill the slide without touching. Stroke 21 starts at x 60 and around y
 * 48.
 */
const strokes = Array.from({ length: STROKES }, (_, stroke): InkChunk => {
  const x = (stroke % 20) * 60
  const y = 20 + Math.floor(stroke / 20) * 28
  const points = Array.from({ length: POINTS }, (_, index) => ({
    x: x + index / 2,
    y: y + 10 * Math.sin(index / 8 + stroke),
  }))
  return { lId: String(stroke), points, isEnd: true }
})

async function writtenSlide() {
  const stage = await pointerStage('play', [{ x: 0, y: 0 }], [SketchpadComponent])
  const sketchpad = stage.get(ISketchpadService)
  sketchpad.init()
  const canvas = () => document.querySelector<HTMLCanvasElement>('.orvu__sektchpad')
  await expect.poll(canvas).toBeTruthy()
  const { ctrlElement } = stage.get(IModelService).getModelSync<SketchpadModel>(sketchpadId('slide-1'))!
  // Needs the model, which is there once the canvas is; hence the poll before.
  for (const stroke of strokes) ctrlElement.addLine(stroke, { color: '#FF1000', strokeWidth: 3, opacity: 1 })
  ctrlElement.forceRerender()
  return { ...stage, sketchpad, canvas: canvas()! }
}

/** Until the browser has painted what the canvas was told. */
const painted = (canvas: HTMLCanvasElement) => canvas.getContext('2d')!.getImageData(0, 0, 1, 1)

for (const tool of ['pen', 'eraser'] satisfies `${SketchpadTool}`[])
  test(`${tool} on a slide with ${STROKES} strokes`, { timeout: 60_000 }, async (context) => {
    const { get, at, close, sketchpad, canvas } = await writtenSlide()
    sketchpad.setSketchpadData({ toolType: tool, needSketchpad: true })
    // `dispatchEvent` runs the handlers before it returns, so their work falls within the measured
    // time.
    const send = (type: string, x: number, y: number) => {
      const { x: clientX, y: clientY } = at(x, y)
      canvas.dispatchEvent(new PointerEvent(type, { bubbles: true, pointerId: 1, buttons: 1, clientX, clientY }))
    }
    send('pointerdown', 10, 10)
    const costs: number[] = []
    for (let moves = 0; moves < 200; moves++) {
      // The eraser leaves out moves that follow too fast.
      await new Promise((resolve) => setTimeout(resolve, 11))
      const start = performance.now()
      send('pointermove', 10 + moves * 5, 10 + moves * 3)
      painted(canvas)
      costs.push(performance.now() - start)
    }
    // The second highest cost, so that a single stray pause doesn't decide the figure.
    const worst = costs.toSorted((a, b) => b - a)[1]
    const start = performance.now()
    send('pointerup', 10, 10)
    painted(canvas)
    const lift = performance.now() - start
    // One undo and one redo per run, which leaves the line in place for the next run. The report
    // halves the time to get one step.
    const undo = await medianMs(10, () => {
      get(IHistoryService).undo()
      painted(canvas)
      get(IHistoryService).redo()
      painted(canvas)
    })
    close()
    report(context, { name: `${tool}, slowest of 200 moves`, figure: worst, floor: FRAME_MS, unit: 'ms' })
    report(context, { name: `${tool}, end of the line`, figure: lift, floor: FRAME_MS, unit: 'ms' })
    report(context, { name: `${tool}, undo`, figure: undo / 2, floor: FRAME_MS, unit: 'ms' })
  })
