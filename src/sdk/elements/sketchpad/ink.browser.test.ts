/*
 * Drives the sketchpad in a browser with mouse and touch input and checks the result by reading
 * pixels of the canvas, next to undo steps and recorded lines. A test opens a stage, takes a tool,
 * draws in slide coordinates and asks whether points are inked. `stage` and `ink` are shared by
 * the helpers and replaced by `open`, so a test that wants edit mode has to close the first stage
 * itself.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { IHistoryService } from '../../kernel/ids/IHistoryService'
import { IModelService } from '../../kernel/ids/IModelService'
import { ISketchpadService, sketchpadId, type SketchpadTool } from '../../kernel/ids/ISketchpadService'
import { ISlideService } from '../../kernel/ids/ISlideService'
import { IStageService } from '../../kernel/ids/IStageService'
import { pointer, touch } from '../../testing/pointer'
import { pointerStage } from '../../testing/pointerStage'
import { loadBrush } from './ink/brushStamps'
import { SketchpadComponent } from './SketchpadComponent'
import { sketchpadEvents } from './sketchpadEvents'
import type { SketchpadModel } from './SketchpadModel'

let stage: Awaited<ReturnType<typeof pointerStage>>
let ink: ISketchpadService
/** Where a point of the slide lies in the page. */
function at(x: number, y: number) {
  const slides = stage.get(ISlideService)
  const corner = slides.getSlidePosition()
  const scale = slides.getScaleRatio()
  return { x: corner.x + x * scale, y: corner.y + y * scale }
}
/**
 * Looked up anew on each call, because another slide brings a canvas with another id.
 */
const canvas = () => document.querySelector<HTMLCanvasElement>('.orvu__sektchpad')!

async function open(editMode: 'play' | 'edit' = 'play') {
  stage = await pointerStage(editMode, [{ x: 1100, y: 600 }], [SketchpadComponent])
  ink = stage.get(ISketchpadService)
  ink.init()
  await expect.poll(canvas).toBeTruthy()
}
beforeEach(() => open())
afterEach(() => stage.close())

/**
 * Waits until the style sheet lets the canvas take the pointer; input sent earlier would go to the
 * elements below it.
 */
async function take(toolType: `${SketchpadTool}`, strokeWidth = 10) {
  ink.setSketchpadPen('#0000FF', strokeWidth)
  ink.setSketchpadData({ toolType, needSketchpad: true })
  await expect.poll(() => getComputedStyle(canvas()).pointerEvents).toBe('auto')
}

/** Whether there is ink at that point of the slide. */
function isInked(x: number, y: number) {
  // Goes from slide to page and from there to canvas dots, since the canvas may start left of the
  // slide and have more dots than pixels. More than half opaque counts as ink, which keeps faint
  // edges out.
  const box = canvas().getBoundingClientRect()
  const point = at(x, y)
  const dots = canvas().width / box.width
  const [left, top] = [(point.x - box.x) * dots, (point.y - box.y) * dots].map(Math.round)
  return canvas().getContext('2d')!.getImageData(left, top, 1, 1).data[3] > 127
}
const draw = (...points: [number, number][]) => pointer.dragAlong(points.map(([x, y]) => at(x, y)))
const undoSteps = () => stage.get(IHistoryService).getUndoStackLength()

test('a line shows while it is drawn, is one undo step, and is still there after a look at another slide', async () => {
  await take('pen')
  await pointer.press(at(100, 100))
  await pointer.drag(at(200, 100))
  await pointer.drag(at(300, 100))
  expect(isInked(200, 100)).toBe(true)
  // Nothing is recorded before the release, although the line already shows.
  expect(undoSteps()).toBe(0)
  await pointer.release(at(300, 100))
  await pointer.click(at(500, 300))
  // A click leaves a dot as wide as the pen: 10 wide around 500 reaches 505, so 504 is inked and
  // 507 is not.
  expect([isInked(504, 300), isInked(507, 300)]).toEqual([true, false])

  const history = stage.get(IHistoryService)
  history.undo()
  expect([isInked(200, 100), isInked(500, 300)]).toEqual([true, false])
  history.undo()
  expect(isInked(200, 100)).toBe(false)
  history.redo()
  expect(isInked(200, 100)).toBe(true)

  await stage.get(IStageService).addSlideAndGoto()
  await expect.poll(() => canvas().id).not.toBe(sketchpadId('slide-1'))
  // The new slide has ink of its own, so the line must be missing here and come back with the
  // first slide.
  expect(isInked(200, 100)).toBe(false)
  stage.get(IStageService).prevSlide()
  await expect.poll(() => canvas().id).toBe(sketchpadId('slide-1'))
  expect(isInked(200, 100)).toBe(true)
})

test('the eraser takes away its own size and is one undo step, clearing takes all', async () => {
  await take('pen', 15)
  await draw([100, 100], [400, 100], [400, 100])
  await take('eraser')
  await pointer.click(at(250, 100))
  // The default eraser is 38 wide, so around 250 it takes 231 to 269: 230 and 270 keep their ink,
  // 233 and 267 lose it.
  expect([230, 233, 267, 270].map((x) => isInked(x, 100))).toEqual([true, false, false, true])
  // Ends at 360, where the eraser reaches 379. That is why 385 is still inked while 310 and 350
  // are bare.
  await draw([320, 60], [320, 100], [360, 100])
  expect([310, 350, 385].map((x) => isInked(x, 100))).toEqual([false, false, true])
  stage.get(IHistoryService).undo()
  // Undo brings back what the drag took. The gap at 250 stays, as the click was a step of its own.
  expect([250, 350].map((x) => isInked(x, 100))).toEqual([false, true])

  ink.clearAll()
  expect(isInked(150, 100)).toBe(false)
  stage.get(IHistoryService).undo()
  // Undoing the clearing restores the ink as it was, with the gap at 250 still in it.
  expect([150, 250].map((x) => isInked(x, 100))).toEqual([true, false])
})

test('a line that is under way when the slide changes stays on its slide, and undoing it leads back there', async () => {
  await take('pen')
  const told: string[] = []
  const hearing = sketchpadEvents.onStopDraw(() => told.push('stop'))
  await pointer.press(at(100, 100))
  await pointer.drag(at(300, 100))
  const stages = stage.get(IStageService)
  const first = stages.getCurrSlideId()
  await stages.addSlideAndGoto()
  const linesOf = (slideId: string) =>
    stage.get(IModelService).getModelSync<SketchpadModel>(sketchpadId(slideId))!.data.getIn('allLines')
  // The line is recorded on the first slide by the switch itself, before the button is released.
  // The later release must neither add to it nor tell hosts a second time that drawing has
  // stopped.
  await expect.poll(() => linesOf(first).length).toBe(1)
  await pointer.release(at(400, 100))
  expect(told).toEqual(['stop'])
  hearing.dispose()

  stage.get(IHistoryService).undo()
  expect([stages.getCurrSlideId(), linesOf(first).length]).toEqual([first, 0])
})

test('ink on a slide and beside it keeps its place when the slide is zoomed', async () => {
  stage.close()
  await open('edit')
  const slides = stage.get(ISlideService)
  slides.setSlideZoom(0.8)
  // Waits for a margin beside the zoomed-out slide, so that the start of the line at -40 still
  // lies on the page.
  await expect.poll(() => slides.getSlidePosition().x).toBeGreaterThan(50)
  await take('pen')
  await draw([-40, 100], [100, 100], [100, 100])
  // With a width of 10 the line covers -45 to 105, so the outer two points must stay bare and the
  // inner two be inked, at either zoom.
  const shown = () => [-50, -30, 90, 110].map((x) => isInked(x, 100))
  expect(shown()).toEqual([false, true, true, false])
  slides.setSlideZoom(1.2)
  await expect.poll(() => slides.getScaleRatio()).toBeGreaterThan(0.8)
  // Polled, because the canvas follows the new scale a moment later.
  await expect.poll(shown).toEqual([false, true, true, false])
})

for (const paintType of ['line', 'soft', 'brush'] as const)
  test(`the ${paintType} pen draws lines and dots, and draws them again the same`, async () => {
    const models = stage.get(IModelService)
    const { data, ctrlElement } = models.getModelSync<SketchpadModel>(sketchpadId('slide-1'))!
    if (paintType === 'brush') {
      // The brush print is a filled square of 10 by 10, made here as a data URL. It is loaded
      // before the pen draws, since a brush that isn't loaded paints nothing.
      const print = Object.assign(document.createElement('canvas'), { width: 10, height: 10 })
      print.getContext('2d')!.fillRect(0, 0, 10, 10)
      const brush = { urls: [print.toDataURL()], color: 'rgb(0, 0, 255)' }
      await loadBrush(brush)
      data.set('brushStyles', brush)
    } else models.getModelSync('stage')!.data.set('sketchpad', { paintType })
    await take('pen')
    await draw([100, 100], [200, 100], [300, 100], [300, 100])
    await pointer.click(at(400, 100))
    // Before the line, on it twice, in the gap after its end at 300, and inside the dot at 400.
    const shown = () => [90, 200, 290, 350, 402].map((x) => isInked(x, 100))
    expect(shown()).toEqual([false, true, true, false, true])
    // Draws again from the recorded lines, which must look like what was drawn live.
    ctrlElement.forceRerender()
    expect(shown()).toEqual([false, true, true, false, true])
  })

test('another button than the main one draws nothing', async () => {
  const stopped = vi.fn()
  const listening = sketchpadEvents.onStopDraw(stopped)
  await take('pen')
  await pointer.click(at(100, 100), { button: 'right' })
  expect([isInked(100, 100), undoSteps()]).toEqual([false, 0])
  // Hosts are told of the stop even though nothing was drawn.
  expect(stopped).toHaveBeenCalledOnce()
  listening.dispose()
})

test('two fingers draw two lines, and hosts hear when the last one lifts', async () => {
  const stopped = vi.fn()
  const listening = sketchpadEvents.onStopDraw(stopped)
  await take('pen')
  await touch('touchStart', { id: 1, ...at(100, 100) })
  await touch('touchStart', { id: 1, ...at(100, 100) }, { id: 2, ...at(100, 200) })
  await touch('touchMove', { id: 1, ...at(300, 100) }, { id: 2, ...at(300, 200) })
  await touch('touchMove', { id: 1, ...at(400, 100) }, { id: 2, ...at(400, 200) })
  await touch('touchEnd', { id: 2, ...at(400, 200) })
  // One finger is still down after the first lift, so hosts must not hear of a stop yet.
  expect(stopped).not.toHaveBeenCalled()
  await touch('touchEnd')
  expect(stopped).toHaveBeenCalledOnce()
  expect([isInked(200, 100), isInked(200, 200), isInked(200, 150)]).toEqual([true, true, false])
  // Each finger's line is a step of its own.
  expect(undoSteps()).toBe(2)
  listening.dispose()
})

test('the side of a hand wipes with the pen, and leaves no line of its own', async () => {
  await take('pen')
  await draw([100, 100], [400, 100], [400, 100])
  // A radius of 600 is above the palm limits for Windows and for Linux at a pixel ratio of 1,
  // where the larger one is 488.25.
  const palm = { id: 1, radius: 600 }
  await touch('touchStart', { ...palm, ...at(250, 60) })
  await touch('touchMove', { ...palm, ...at(250, 100) })
  await touch('touchMove', { ...palm, ...at(250, 300) })
  await touch('touchEnd')
  // The first point lies off the hand's path and keeps its ink, the second is wiped, and the third
  // would show a line left by the hand itself.
  const shown = () => [isInked(150, 100), isInked(250, 100), isInked(250, 250)]
  expect(shown()).toEqual([true, false, false])
  // The wipe is in the model too, so drawing anew must not bring the ink back.
  stage.get(IModelService).getModelSync<SketchpadModel>(sketchpadId('slide-1'))!.ctrlElement.forceRerender()
  expect(shown()).toEqual([true, false, false])
  // The one step is the pen line; the wipe adds none.
  expect(undoSteps()).toBe(1)
})

test('strokes from elsewhere are drawn as they come, and the ink becomes a picture', async () => {
  const style = { color: '#00FF00', width: 10 }
  // Fed through the service, so no tool has to be taken. The first piece shows before the end, and
  // the whole stroke becomes one undo step.
  ink.startDraw({ x: 100, y: 100 })
  ink.drawingByPoint({ x: 200, y: 100 }, style)
  expect([ink.getIsDrawing(), isInked(150, 100)]).toEqual([true, true])
  ink.endDraw({ x: 300, y: 100 }, style)
  expect([ink.getIsDrawing(), isInked(240, 100), undoSteps()]).toEqual([false, true, 1])

  const picture = new Image()
  // Half the slide's usual size is asked for, to see that the picture follows `targetSize` and not
  // the canvas.
  picture.src = await ink.extractPainting({ targetSize: { width: 640, height: 360 } })
  await picture.decode()
  expect([picture.naturalWidth, picture.naturalHeight]).toEqual([640, 360])
})
