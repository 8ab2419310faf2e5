/*
 * Tries the card out on a stage in the browser: typing, undo, selecting with the mouse and writing
 * strokes. showCard opens a stage with a single card and gives back its data, the history and
 * helpers that look inside the card. The stage is shared through a module variable that afterEach
 * closes, so a test has to call showCard before anything else. What appears only after a render or
 * a lookup is polled.
 */
import { afterEach, expect, test } from 'vitest'
import { IDbManager } from '../../kernel/ids/IDbManager'
import { IHistoryService } from '../../kernel/ids/IHistoryService'
import { pointer } from '../../testing/pointer'
import { pointerStage } from '../../testing/pointerStage'
import { commit, compose, press } from '../../text-engine/testing/editorFixture'
import { HanziCardComponent } from './HanziCardComponent'
import type { HanziCardModel } from './HanziCardModel'
import { buildHanziPronounceList } from './lookup/readings'
import { hanziCardCreator } from './records/hanziCardCreator'
import type { HanziInfo } from './records/HanziInfo'
import { writtenTen } from './testing/writtenTen'

let stage: Awaited<ReturnType<typeof pointerStage>>
afterEach(() => stage.close())

/** With a card at x 1000 on a slide of 1280. */
async function showCard(editMode: 'edit' | 'play', cells?: HanziInfo[]) {
  const card = hanziCardCreator({ x: 1000, y: 100, width: 180, height: 261 })
  const hanziList = cells ?? card.hanziList
  // Without given cells the card counts as just added and opens with a caret. With cells it waits
  // for a double click.
  stage = await pointerStage(editMode, [{ ...card, hanziList, firstAdd: !cells }], [HanziCardComponent])
  // Each record is a copy of writtenTen under another character, so 百 and 千 have the readings and
  // strokes of 十 here.
  for (const hanzi of '十百千') stage.get(IDbManager).set('HANZI_INFO', hanzi, { ...writtenTen, hanzi })
  const { data } = stage.elements[0] as unknown as HanziCardModel
  const find = (selector: string) => document.querySelector(`.orvu__hanzi-card ${selector}`)
  return {
    data,
    history: stage.get(IHistoryService),
    // An empty cell shows as a space, so "十 " means two cells.
    text: () =>
      data
        .get('hanziList')
        .map(({ hanzi }) => hanzi || ' ')
        .join(''),
    place: () => [data.get('x'), data.get('width')],
    /** In the box of the first character. */
    inBox: (x: number) => stage.at(data.get('x') + 12 + x, 230),
    find,
    pressButton: (name: string) =>
      [...document.querySelectorAll<HTMLElement>('.orvu__hanzi-card footer button')]
        .find(({ textContent }) => textContent === name)!
        .click(),
  }
}

test('a new card takes characters at once, grows with them and stays on the slide', async () => {
  const { data, text, place, history, find } = await showCard('play')
  await expect.poll(() => document.activeElement === find('input')).toBe(true)
  await compose('shi bai')
  expect(find('.composed')!.textContent).toBe("shi'bai")
  await commit('十百')
  await expect.poll(text).toBe('十百')
  // Two cells take 2 * 180 = 360. From x 1000 they would end at 1360, beyond the slide; from 910
  // they end at 1270, and the middle of the card is still at 1090.
  expect(place()).toEqual([910, 360])

  // It soon goes by itself.
  await Promise.all([expect.poll(() => find('.toast')?.textContent).toBe('请输入汉字'), press('a')])
  await press('Backspace')
  await expect.poll(text).toBe('十 ')
  // They are linked when the service has answered.
  data.set('pronounceList', buildHanziPronounceList(['shí']))
  // One undo brings back the deleted character, the other takes away the typed ones together with
  // the added width. The change of pronounceList just before must not count as a step, or two
  // would not be enough.
  history.undo()
  history.undo()
  expect([text(), ...place()]).toEqual([' ', 1000, 180])
  await expect.poll(() => data.getIn('pronounceList')).toEqual([])
})

test('a double click selects a character, which is then replaced; the card is not moved meanwhile', async () => {
  const { text, place, inBox, find } = await showCard('edit', [writtenTen, { ...writtenTen, hanzi: '百' }])
  await pointer.doubleClick(inBox(120))
  await expect.poll(() => find('mark')).toBeTruthy()
  await commit('千')
  await expect.poll(text).toBe('千百')
  // The box is 0.6 * 261 = 156.6 wide, so both points lie in the first character. They are 70
  // apart on the slide, and selecting takes more than 40 px on the screen.
  await pointer.dragAlong([inBox(20), inBox(90)])
  await expect.poll(() => find('mark')).toBeTruthy()
  // The press on the character didn't reach the stage as the start of a move.
  expect(place()[0]).toBe(1000)
  // This point is outside the card, so the caret goes and its input with it.
  await pointer.click(stage.at(300, 600))
  await expect.poll(() => find('input')).toBeNull()
})

test('the strokes of a character are written one at a time, and then the character is plain again', async () => {
  const { find, pressButton } = await showCard('play', [writtenTen])
  const canvas = () => find('canvas') as HTMLCanvasElement | null
  /** Halfway along each stroke, where the other one doesn't cross it. */
  const inked = () => {
    const { width, height } = canvas()!
    // A pixel that nothing was drawn on is transparent black, with 0 in its red channel.
    const isRed = (x: number, y: number) => canvas()!.getContext('2d')!.getImageData(x, y, 1, 1).data[0] > 0
    return [isRed(width * 0.8, height / 2), isRed(width / 2, height * 0.8)]
  }
  pressButton('分步')
  await expect.poll(() => canvas() && inked()).toEqual([true, false])
  // Each attempt of the poll presses the button again, so a press that has no effect yet is
  // repeated.
  await expect.poll(() => (pressButton('分步'), inked())).toEqual([true, true])
  await expect.poll(canvas).toBeNull()
})
