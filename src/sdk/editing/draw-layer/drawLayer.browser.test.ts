/*
 * Tests the draw layers in a real browser, with pointer and keyboard input on a stage that holds
 * one selected shape. Helpers open the stage, put up a layer and wait until its element is in the
 * document, since input sent earlier would miss it. The tests then compare what the callbacks
 * received, whether the layer is still up and what became of the shape below. They cover boxes
 * first, then polygons and curves, undo, and the editing of key points.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { userEvent } from 'vitest/browser'
import { settled } from '../../../../tools/settled'
import {
  DrawLayerType,
  IDrawLayerService,
  type CustomCurveOptions,
  type DrawLayerOptions,
} from '../../kernel/ids/IDrawLayerService'
import { IHistoryService } from '../../kernel/ids/IHistoryService'
import { ISelectionService } from '../../kernel/ids/ISelectionService'
import { pointer, tap } from '../../testing/pointer'
import { pointerStage } from '../../testing/pointerStage'
import { recordStep } from '../history/recordStep'

/**
 * Shared by the tests and replaced by each open(). afterEach closes just the latest one, so a test
 * that opens two must close the first itself.
 */
let stage: Awaited<ReturnType<typeof pointerStage>>
afterEach(() => stage.close())

/** A slide with one selected shape, which no drawing over it may move or deselect. */
async function open() {
  stage = await pointerStage('edit', [{ x: 200, y: 150 }])
  stage.get(ISelectionService).setSelectedElementIds(['element-1'])
  return { ...stage, layers: stage.get(IDrawLayerService) }
}

async function drawShape(options: Partial<DrawLayerOptions> = {}) {
  const { layers, at, elements, get } = await open()
  const onDrawingFinish = vi.fn()
  // The given options come last, so a test can replace the end types or the callback.
  layers.newDrawLayer({ endType: ['MouseUp'], onDrawingFinish, ...options })
  await expect.poll(() => document.querySelector('#styledDrawLayer')).not.toBeNull()
  return { layers, at, elements, get, onDrawingFinish }
}

test('a click draws a box of the usual size, and the layer goes', async () => {
  const { layers, at, elements, get, onDrawingFinish } = await drawShape()
  // Right on top of the selected shape, so the test also shows that the click neither moves nor
  // deselects it.
  await pointer.click(at(200, 150))
  expect(onDrawingFinish.mock.calls).toMatchObject([[{ x: 200, y: 150, width: 100, height: 100 }]])
  await expect.poll(() => layers.hasDrawLayer()).toBe(false)
  expect(elements[0].ctrlElement.getPositionInfo()).toMatchObject({ x: 200, y: 150 })
  expect(get(ISelectionService).getSelectedElementIds()).toEqual(['element-1'])
})

test('the next drawing may begin as soon as one ends', async () => {
  // `layers` and `next` are declared further down, which works because this callback doesn't run
  // before the click.
  const onDrawingFinish = vi.fn(() => layers.newDrawLayer({ endType: ['MouseUp'], onDrawingFinish: next }))
  const next = vi.fn()
  const { layers, at } = await drawShape({ onDrawingFinish })
  await pointer.click(at(300, 200))
  // Gives the delayed removal of the first layer time to run. It must spare the second layer,
  // which was put up from within the finish callback.
  await new Promise((resolve) => setTimeout(resolve, 20))
  await pointer.click(at(400, 200))
  expect([onDrawingFinish.mock.calls.length, next.mock.calls.length]).toEqual([1, 1])
})

// The drags start at 300,200. Towards the upper left, the end of the drag becomes the corner of
// the box. A drag of 5 by 5 grows to 20 by 20, and with shift 100 by 10 becomes 100 by 100.
for (const [what, to, options, drawn] of [
  ['to the lower right', [400, 260], {}, { x: 300, y: 200, width: 100, height: 60 }],
  ['to the upper left', [250, 170], {}, { x: 250, y: 170, width: 50, height: 30 }],
  ['less than the least size', [305, 205], {}, { x: 300, y: 200, width: 20, height: 20 }],
  ['with the shift key', [400, 210], { holding: 'shift' }, { x: 300, y: 200, width: 100, height: 100 }],
] as const)
  test(`a box is dragged out: ${what}`, async () => {
    // Asks for a line and a path at once, so that one drag checks both results. The generator
    // writes out the size it is given, such as '100 60'.
    const { at, onDrawingFinish } = await drawShape({
      isLine: true,
      isPath: true,
      pathGenerator: (w, h) => `${w} ${h}`,
    })
    await pointer.dragAlong([at(300, 200), at(to[0], to[1])], options)
    const { width, height } = drawn
    expect(onDrawingFinish.mock.calls).toMatchObject([[{ ...drawn, path: `${width} ${height}` }]])
    const { line } = onDrawingFinish.mock.calls[0][0]
    // Compared without signs, as a line dragged to the upper left may run backwards.
    expect([Math.abs(line.x2 - line.x1), Math.abs(line.y2 - line.y1)]).toEqual([width, height])
  })

// Neither way is among the end types, so both go through onDrawingCancel. That removes the layer
// at once, which is why the test doesn't poll.
for (const [what, giveUp] of [
  ['a right click', () => pointer.click(stage.at(300, 200), { button: 'right' })],
  ['Escape', () => settled().then(() => userEvent.keyboard('{Escape}'))],
] as const)
  test(`${what} gives the drawing up`, async () => {
    const { layers, onDrawingFinish } = await drawShape()
    await giveUp()
    expect(layers.hasDrawLayer()).toBe(false)
    expect(onDrawingFinish).not.toHaveBeenCalled()
  })

async function drawCurve(options: Partial<CustomCurveOptions> = {}) {
  const { layers, at, get } = await open()
  const onDrawingFinish = vi.fn()
  const onDrawingCancel = vi.fn()
  const onDrawingUpdate = vi.fn()
  const callbacks = { onDrawingFinish, onDrawingCancel, onDrawingUpdate }
  const operator = layers.newCustomCurve({ shapeType: DrawLayerType.SHAPE, ...callbacks, ...options })
  await expect.poll(() => document.querySelector('.orvu-bezier-painter')).not.toBeNull()
  return { layers, at, get, operator, ...callbacks }
}

test('a polygon is closed by a click near its first point', async () => {
  const { layers, at, onDrawingFinish } = await drawCurve()
  // The last click, at 304,203, is 5 pixels from the first point. The path still ends on exactly
  // 0,0, so the closing point was moved onto the first one.
  for (const [x, y] of [
    [300, 200],
    [500, 200],
    [500, 400],
    [304, 203],
  ]) {
    await pointer.hover(at(x, y))
    await pointer.click(at(x, y))
  }
  expect(onDrawingFinish.mock.calls).toEqual([
    [
      {
        isValidShape: true,
        isClose: true,
        path: 'M 0,0 L200,0 L200,200 L0,0',
        x: 300,
        y: 200,
        width: 200,
        height: 200,
      },
    ],
  ])
  await expect.poll(() => layers.hasDrawLayer()).toBe(false)
})

test('a finger sets the points of a polygon, too', async () => {
  const { at, onDrawingFinish } = await drawCurve()
  for (const [x, y] of [
    [300, 200],
    [500, 200],
    [500, 400],
    [304, 203],
  ])
    await tap(at(x, y))
  await expect.poll(() => onDrawingFinish.mock.calls).toMatchObject([[{ isClose: true, width: 200, height: 200 }]])
})

test('a curve ends with Escape, but one without a second point is given up', async () => {
  // The initial point is the first key point, so the two clicks add the second and the third. The
  // path therefore has two Q segments and spans 300 to 500.
  const { at, onDrawingFinish } = await drawCurve({ shapeType: DrawLayerType.CURVE, initialPoint: { x: 300, y: 200 } })
  await pointer.click(at(400, 300))
  await pointer.hover(at(500, 200))
  await pointer.click(at(500, 200))
  await userEvent.keyboard('{Escape}')
  const [result] = onDrawingFinish.mock.calls[0]
  expect(result).toMatchObject({ isClose: false, x: 300, width: 200 })
  expect(result.path).toMatch(/^M 0,0 Q[\d,]+ [\d,]+ Q[\d,]+ [\d,]+$/)
  // open() is about to replace the shared stage, and afterEach would close just the new one.
  stage.close()

  const second = await drawCurve()
  await pointer.click(second.at(400, 300))
  // With a single point set, Enter cancels instead of finishing.
  await userEvent.keyboard('{Enter}')
  expect([second.onDrawingCancel.mock.calls.length, second.layers.hasDrawLayer()]).toEqual([1, false])
})

test('undo gives up what is being drawn, and nothing before it', async () => {
  const { layers, at, get, onDrawingFinish, onDrawingCancel } = await drawCurve()
  const { ctrlElement } = stage.elements[0]
  // A step from before the drawing, moving the shape from x 200 to x 100. As long as undo just
  // gives up drawings, x stays at 100.
  recordStep(() => ctrlElement.updatePosition({ x: 100, y: 150 }))
  const undo = () => {
    get(IHistoryService).undo()
    return [layers.hasDrawLayer(), ctrlElement.getPositionInfo().x]
  }
  await pointer.click(at(400, 300))
  await pointer.click(at(500, 300))
  // The layer is gone, the shape hasn't moved back, and the caller was told once.
  expect([...undo(), onDrawingCancel.mock.calls.length]).toEqual([false, 100, 1])

  layers.newDrawLayer({ endType: ['MouseUp'], onDrawingFinish })
  await expect.poll(() => document.querySelector('#styledDrawLayer')).not.toBeNull()
  await pointer.press(at(400, 300))
  await pointer.drag(at(500, 400))
  // Undone with the button still down. The release that follows must not finish the shape that was
  // given up.
  expect(undo()).toEqual([false, 100])
  await pointer.release(at(500, 400))
  expect(onDrawingFinish).not.toHaveBeenCalled()
  // With no drawing left to give up, undo reaches the recorded step and x is 200 again.
  expect(undo()).toEqual([false, 200])
})

test('the key points of a path are moved, added and deleted', async () => {
  const { at, onDrawingUpdate, operator, onDrawingFinish } = await drawCurve({
    path: 'M 0,0 L200,0 L200,200 L0,0',
    offsetX: 300,
    offsetY: 200,
  })
  const lastPath = () => onDrawingUpdate.mock.lastCall?.[0]
  // The offset puts the path at 300,200. Its first and last key points lie on the same spot but
  // are painted as two circles, hence four for a triangle.
  await expect.poll(() => document.querySelectorAll('.orvu-bezier-painter circle').length).toBe(4)
  await pointer.dragAlong([at(300, 200), at(250, 150)])
  // Both points at the corner move together, so the shape stays closed. The bounds now start at
  // 250,150, which turns the point at 500,200 into 250,50 and the one at 500,400 into 250,250.
  expect(lastPath()).toMatchObject({ path: 'M 0,0 L250,50 L250,250 L0,0', x: 250, y: 150, isClose: true })

  // On the right side, between two key points. 500,300 less the corner at 250,150 gives the new
  // point 250,150.
  await pointer.click(at(500, 300))
  expect(lastPath()!.path).toBe('M 0,0 L250,50 L250,150 L250,250 L0,0')

  await pointer.click(at(500, 300), { button: 'right' })
  await userEvent.click(document.querySelector('.orvu-key-point-menu button')!)
  expect(lastPath()!.path).toBe('M 0,0 L250,50 L250,250 L0,0')

  // A new path replaces the key points that were edited. It is open, so it has three circles.
  operator.updateProps({ path: 'M 0,0 L10,0 L10,10' })
  await expect.poll(() => document.querySelectorAll('.orvu-bezier-painter circle').length).toBe(3)
  // A press on the empty surface ends the edit.
  await pointer.click(at(800, 600))
  expect(onDrawingFinish).toHaveBeenCalledOnce()
})
