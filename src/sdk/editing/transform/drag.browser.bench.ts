/*
 * Times three parts of dragging: moving many shapes until they are drawn, finding the element
 * under a point, and snapping among many neighbours. Each figure is reported beside a floor, a
 * bare piece of comparable work timed in the same browser, so that a slow machine shows in both.
 * The first test counts until the frame; the other two take medians of plain calls.
 */
import { expect, test } from 'vitest'
import { medianMs, report } from '../../../../tools/benchmark'
import { ShapeComponent } from '../../elements/shape/ShapeComponent'
import { IAlignService } from '../../kernel/ids/IAlignService'
import { ISelectionService } from '../../kernel/ids/ISelectionService'
import { costUntilFrame } from '../../testing/frameCost'
import { pointerStage } from '../../testing/pointerStage'
import { richTextSaveInfoCreator } from '../../text-layer/richTextSaveInfoCreator'

/** 300 rectangles with text in 30 columns. */
const shapes = Array.from({ length: 300 }, (_, index) => ({
  x: (index % 30) * 42,
  y: Math.floor(index / 30) * 70,
  width: 30,
  height: 40,
  path: 'M0 0L30 0L30 40L0 40Z',
  inlineText: richTextSaveInfoCreator({ text: `${index}`, fontSize: 12 }),
}))
/**
 * Shared by the floor and the figure, so that both move the same number of boxes.
 */
const MOVED = 50

/** What the browser alone needs to move as many boxes. */
async function moveBareBoxes() {
  const page = document.body.appendChild(document.createElement('div'))
  const boxes = shapes.map(({ x, y, width, height }, index) => {
    const box = page.appendChild(document.createElement('div'))
    box.textContent = `${index}`
    const style = { position: 'absolute', left: `${x}px`, top: `${y}px`, width: `${width}px`, height: `${height}px` }
    Object.assign(box.style, style, { border: '1px solid', font: '12px sans-serif' })
    return box
  })
  let step = 0
  const cost = await costUntilFrame(40, () => {
    // Every run needs a new position, since writing the same one again would leave the browser
    // nothing to lay out.
    step++
    boxes.slice(0, MOVED).forEach((box, index) => (box.style.left = `${shapes[index].x + step}px`))
  })
  page.remove()
  return cost
}

test('dragging 50 of 300 shapes with text', { timeout: 60_000 }, async (context) => {
  const floor = await moveBareBoxes()
  const { get, at, close, elements } = await pointerStage('edit', shapes, [ShapeComponent])
  // Waits for all shapes, or their first drawing would be counted as part of the moves.
  await expect.poll(() => document.querySelectorAll('.orvu-element-position').length).toBe(shapes.length)
  // Selected beforehand, so that a press on the first shape takes all 50 along.
  get(ISelectionService).setSelectedElementIds(elements.slice(0, MOVED).map(({ id }) => id))
  const target = document.querySelector('.orvu-slide')!
  const send = (type: string, x: number, y: number) => {
    const { x: clientX, y: clientY } = at(x, y)
    const buttons = type === 'mouseup' ? 0 : 1
    target.dispatchEvent(new MouseEvent(type, { clientX, clientY, buttons, bubbles: true }))
  }
  const placeOfFirst = () => document.querySelector('.orvu-element-position')!.getBoundingClientRect().x
  const before = placeOfFirst()
  // The point 10, 10 lies in the first shape, which covers 30 by 40 from the corner.
  send('mousedown', 10, 10)
  let moved = 0
  // Arguments are evaluated from left to right, so the first move goes to 12, 11. Each further one
  // is 2 across and 1 down.
  const figure = await costUntilFrame(40, () => send('mousemove', 10 + ++moved * 2, 10 + moved))
  send('mouseup', 10 + moved * 2, 10 + moved)
  // Without this, a drag that never started would pass for a very fast one.
  expect(placeOfFirst()).not.toBe(before)
  close()
  report(context, { name: 'one move of 50 of 300 shapes, until it is drawn', figure, floor, unit: 'ms' })
})

test('the element under a point is found among 300', async (context) => {
  const { get, close } = await pointerStage('play', shapes)
  const selection = get(ISelectionService)
  const place = () => [Math.random() * 1280, Math.random() * 720] as const
  const figure = await medianMs(300, () => selection.getTargetByPoint(...place()))
  const elements = selection.getCurrentElements()
  const floor = await medianMs(300, () => elements.map(({ ctrlElement }) => ctrlElement.getPositionInfo()))
  close()
  report(context, { name: 'hit test among 300 elements', figure, floor, unit: 'ms' })
})

test('snapping in a row of 200 elements', async (context) => {
  const { get, close } = await pointerStage('edit', [{}])
  const align = get(IAlignService)
  // The gaps differ on purpose of the formula: x goes from 0 to 14.7, but from 88.2 to 95.9 where
  // the remainder starts again.
  const rects = Array.from({ length: 200 }, (_, index) => ({
    x: index * 13.7 + (index % 7),
    y: index % 20,
    width: 5,
    height: 50,
    rotation: 0,
  }))
  align.alignStart('move', rects, { x: 0, y: 10, width: 33, height: 40, rotation: 0 })
  // The page's clock ticks too slowly for a single move.
  const moves = 20
  const figure = await medianMs(50, () => {
    // The corner lies far left of the row, which begins at 0, and is a different one with each
    // call.
    for (let move = 0; move < moves; move++) align.updateParameter({ x: -3000 - move, y: 10 })
  })
  // Visits each pair of elements once per move: 200 * 199 / 2 = 19900 pairs, 20 times over.
  const floor = await medianMs(50, () => {
    let near = 0
    for (let move = 0; move < moves; move++)
      for (let a = 0; a < rects.length; a++)
        for (let b = a + 1; b < rects.length; b++) if (rects[b].x - rects[a].x - rects[a].width < move) near++
    return near
  })
  close()
  report(context, { name: '20 moves in a row of 200 elements', figure, floor, unit: 'ms' })
})
