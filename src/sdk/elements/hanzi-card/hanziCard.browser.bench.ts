/*
 * Measures how long a frame takes while twelve characters in six cards are written at once, and
 * reports the median beside that of nextFrame alone as the floor. The buttons are clicked first,
 * then 100 frames are timed, and the floor is taken before the stage closes.
 */
import { expect, test } from 'vitest'
import { medianMs, report } from '../../../../tools/benchmark'
import { pointerStage } from '../../testing/pointerStage'
import { HanziCardComponent } from './HanziCardComponent'
import { hanziCardCreator } from './records/hanziCardCreator'
import { writtenTen } from './testing/writtenTen'

const nextFrame = () => new Promise<number>((resolve) => requestAnimationFrame(resolve))

test('six cards write their characters at the pace of the screen', { timeout: 60_000 }, async (context) => {
  const cards = Array.from({ length: 6 }, (_, index) => ({
    ...hanziCardCreator({ x: 20 + (index % 3) * 400, y: 20 + Math.floor(index / 3) * 300, width: 360, height: 261 }),
    hanziList: [writtenTen, writtenTen],
    firstAdd: false,
  }))
  const { close } = await pointerStage('play', cards, [HanziCardComponent])
  const buttons = [...document.querySelectorAll<HTMLElement>('.orvu__hanzi-card footer button:first-of-type')]
  // Six cards of two characters each. With fewer buttons found, the figure would stand for less
  // work than its name says.
  expect(buttons).toHaveLength(12)
  for (const button of buttons) button.click()

  const frames: number[] = []
  let before = await nextFrame()
  for (let frame = 0; frame < 100; frame++) {
    const now = await nextFrame()
    frames.push(now - before)
    before = now
  }
  const floor = await medianMs(100, nextFrame)
  close()
  // Entry 50 of the 100 sorted times, so a few long frames hardly shift it.
  const figure = frames.toSorted((a, b) => a - b)[frames.length >> 1]
  report(context, { name: 'a frame while 12 characters are written', figure, floor, unit: 'ms' })
})
