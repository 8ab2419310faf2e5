/*
 * Drives a real card on a pointer stage, with clicks and keys at screen places, and checks the
 * text, the width and the number of fields that come out. `showCard` builds the stage and hands
 * out readers and presses that the tests share; `stage` is kept outside it so that it is closed
 * even after a failure. The last two tests need no card: they queue recordings straight in a
 * `PinyinAudioPlayList` and watch the order in which their end is reported.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { IHistoryService } from '../../kernel/ids/IHistoryService'
import { audioHackManager } from '../../kernel/media/audioHackManager'
import { pointer } from '../../testing/pointer'
import { pointerStage } from '../../testing/pointerStage'
import { press } from '../../text-engine/testing/editorFixture'
import { PinyinAudioPlayList } from '../pinyin/PinyinAudioPlayList'
import { PinyinCardComponent } from './PinyinCardComponent'
import { pinyinCardCreator } from './pinyinCardCreator'
import type { PinyinCardModel } from './PinyinCardModel'
import { buildPronounceList } from '../pinyin/pinyinRecordings'

let stage: Awaited<ReturnType<typeof pointerStage>> | undefined
afterEach(() => {
  // Real timers come back first, so that a test that fails halfway doesn't leave faked ones to the
  // next.
  vi.useRealTimers()
  vi.restoreAllMocks()
  stage?.close()
  stage = undefined
})

/** In its own size. */
async function showCard(editMode: 'edit' | 'play', text = '') {
  const card = pinyinCardCreator({ x: 100, y: 100, width: 170, height: 170 })
  stage = await pointerStage(editMode, [{ ...card, pinyin: text, tonePinyin: text }], [PinyinCardComponent])
  const { at, get, elements } = stage
  const { data } = elements[0] as unknown as PinyinCardModel
  const findAll = (selector: string) => [...document.querySelectorAll<HTMLElement>(`.orvu__pinyin-card ${selector}`)]
  return {
    history: get(IHistoryService),
    text: () => data.get('tonePinyin'),
    width: () => data.get('width'),
    findAll,
    // Fields repeat the same buttons, so `index` picks one among those with equal text.
    pressButton: (name: string, index = 0) =>
      findAll('footer button')
        .filter(({ textContent }) => textContent === name)
        [index].click(),
    // The card begins at 100 and its side padding is 12, so `x` counts from the left edge of the
    // first field. This holds only at a height of 170, where nothing is scaled.
    inField: (x: number) => at(112 + x, 160),
    outside: at(1000, 600),
  }
}

test('letters are typed at the caret, each in a step of its own, and the card grows with them', async () => {
  const { text, width, history, inField, outside, findAll } = await showCard('edit')
  await pointer.doubleClick(inField(70))
  for (const key of ['n', 'v', ' ', 'h', 'a', 'i']) await press(key)
  expect(text()).toBe('nü hai')
  // The ink of "nü" is 54 wide and that of "hai" 67. With a margin of 48 for each word and 24 of
  // padding that makes 241.
  expect(width()).toBeGreaterThan(170)

  // Before the first letter.
  await pointer.click(inField(5))
  await press('Delete')
  await press('x')
  expect(text()).toBe('xnü hai')
  // The first undo takes back the "x", the second the "i". "Delete" before the first letter has
  // left no step between them.
  history.undo()
  history.undo()
  expect(text()).toBe('nü ha')
  await pointer.click(outside)
  await press('x')
  expect([text(), findAll('.caret').length]).toEqual(['nü ha', 0])
})

test('a syllable takes one of its tones, and one step takes it back', async () => {
  const { text, width, history, pressButton, findAll } = await showCard('play', 'hao')
  pressButton('声调')
  await expect.poll(() => findAll('section').length).toBe(5)
  // The word fills 146, each of its four tones takes 90 + 48, and the padding adds 24: 722 in all.
  expect(width()).toBeGreaterThan(500)
  pressButton('注音', 2)
  await expect.poll(() => findAll('section').length).toBe(1)
  expect([text(), width()]).toEqual(['hǎo', 170])
  // Text and offered tones must return together, or a second undo would be needed.
  history.undo()
  await expect.poll(() => findAll('section').length).toBe(5)
  expect(text()).toBe('hao')
})

test('a click on a word plays it, but a double click does not', async () => {
  const { inField, findAll } = await showCard('play', 'hao')
  // The promise never settles, so the recording goes on until the test itself sends "ended".
  const play = vi.spyOn(HTMLMediaElement.prototype, 'play').mockReturnValue(new Promise(() => {}))
  // On a busy machine the second click comes late.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  await pointer.doubleClick(inField(73))
  await pointer.click(stage!.at(1000, 600))
  vi.advanceTimersByTime(300)
  expect(play).not.toHaveBeenCalled()
  await pointer.click(inField(73))
  vi.advanceTimersByTime(300)
  expect(play).toHaveBeenCalledOnce()
  // `expect.poll` waits by timers and would hang on faked ones.
  vi.useRealTimers()
  await expect.poll(() => findAll('.playing').length).toBe(1)
  // The contexts of the mock are the media elements on which `play` was called.
  const [recording] = play.mock.contexts as HTMLMediaElement[]
  recording.dispatchEvent(new Event('ended'))
  await expect.poll(() => findAll('.playing').length).toBe(0)
})

test('recordings are played in their order, those that are missing are passed over', async () => {
  const playList = new PinyinAudioPlayList()
  const ended: string[] = []
  const [first, second] = buildPronounceList('ma').map(({ source }) => source.url)
  // The missing file must report its end as well, or the one behind it would never start.
  for (const address of [first, '/missing.mp3', second]) playList.playAudio(address, () => ended.push(address))
  await expect.poll(() => ended).toEqual([first, '/missing.mp3', second])
  expect(playList.isPlaying).toBe(false)
})

test('who silences the page drops the recordings that wait, too', async () => {
  const playList = new PinyinAudioPlayList()
  const ended: number[] = []
  const [{ source }] = buildPronounceList('ma')
  for (const index of [1, 2, 3]) playList.playAudio(source.url, () => ended.push(index))
  await new Promise((resolve) => setTimeout(resolve, 100))
  audioHackManager.setSilentMode()
  // The callbacks of dropped recordings are still called, so nobody is left waiting for an end.
  await expect.poll(() => ended).toEqual([1, 2, 3])
  expect([playList.isPlaying, playList.hasPlayList()]).toEqual([false, false])
})
