import { expect, test } from 'vitest'
import { medianMs, report } from '../../../../tools/benchmark'
import { IAlignService } from '../../kernel/ids/IAlignService'
import { ISelectionService } from '../../kernel/ids/ISelectionService'
import { pointerStage } from '../../testing/pointerStage'

const FRAME_MS = 1000 / 60
const nextFrame = () => new Promise<number>((resolve) => requestAnimationFrame(resolve))

/** 300 shapes in 30 columns. */
const shapes = Array.from({ length: 300 }, (_, index) => ({
  x: (index % 30) * 42,
  y: Math.floor(index / 30) * 70,
  width: 30,
  height: 40,
}))

test('dragging 50 of 300 elements keeps up with the screen', { timeout: 60_000 }, async (context) => {
  const { get, at, close } = await pointerStage('edit', shapes)
  get(ISelectionService).setSelectedElementIds(shapes.slice(0, 50).map((_, index) => `element-${index + 1}`))
  const target = document.querySelector('.orvu-slide')!
  const send = (type: string, x: number, y: number) => {
    const { x: clientX, y: clientY } = at(x, y)
    const buttons = type === 'mouseup' ? 0 : 1
    target.dispatchEvent(new MouseEvent(type, { clientX, clientY, buttons, bubbles: true }))
  }
  send('mousedown', 10, 10)

  const scripts: number[] = []
  const frames: number[] = []
  let before = await nextFrame()
  for (let move = 1; move <= 200; move++) {
    const start = performance.now()
    send('mousemove', 10 + move, 10 + (move % 90))
    scripts.push(performance.now() - start)
    const now = await nextFrame()
    frames.push(now - before)
    before = now
  }
  send('mouseup', 210, 30)

  const boxes = [...document.querySelectorAll<HTMLElement>('.orvu-element-position')].slice(0, 50)
  const floor = await medianMs(200, () => {
    for (const { style } of boxes) {
      style.left = `${Math.random()}px`
      style.top = `${Math.random()}px`
    }
  })
  close()
  const script = scripts.toSorted((a, b) => a - b)[scripts.length >> 1]
  report(context, { name: 'one move of 50 of 300 elements', figure: script, floor, unit: 'ms' })
  expect(script).toBeLessThan(6)
  // Other programs on the machine cost frames too, so this is only told.
  const dropped = frames.filter((ms) => ms > 1.5 * FRAME_MS).length
  report(context, { name: 'dropped frames in 200 moves', figure: dropped, floor: 0, unit: 'frames' })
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
  expect(figure).toBeLessThan(2)
})

test('snapping in a row of 200 elements', async (context) => {
  const { get, close } = await pointerStage('edit', [{}])
  const align = get(IAlignService)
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
    for (let move = 0; move < moves; move++) align.updateParameter({ x: -3000 - move, y: 10 })
  })
  const floor = await medianMs(50, () => {
    let near = 0
    for (let move = 0; move < moves; move++)
      for (let a = 0; a < rects.length; a++)
        for (let b = a + 1; b < rects.length; b++) if (rects[b].x - rects[a].x - rects[a].width < move) near++
    return near
  })
  close()
  report(context, { name: '20 moves in a row of 200 elements', figure, floor, unit: 'ms' })
  expect(figure / moves).toBeLessThan(1)
})
