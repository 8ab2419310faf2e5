/*
 * Takes DictationPlayer from the announcement to the end without sound or waiting. ClipPlayer.play
 * is a stub that notes the address and keeps the callback, so a test moves on by calling endClip()
 * for a finished clip and by advancing the fake clock for the writing time. The tests share heard,
 * endClip and player: dictationOf() must set the player before hearAnnouncement() can run. The
 * table at the end checks numberClips by itself.
 */
import { afterEach, beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { sdkAssets } from '../../../assets/sdkAssets'
import { testKernel } from '../../../testing/testKernel'
import { DictationCardModel, DictationStatus } from '../DictationCardModel'
import { dictationEvents } from '../dictationEvents'
import type { ReadingEffect } from '../records/dictationRecords'
import { ClipPlayer } from './ClipPlayer'
import { numberClips } from './dictationClips'
import { DictationPlayer } from './DictationPlayer'

const heard: string[] = []
/**
 * Belongs to the clip started last. Calling it may start the next clip, which replaces it.
 */
let endClip: () => void
let player: DictationPlayer

/** The words a and b, read in the way that the test is about. */
function dictationOf(readingEffect: ReadingEffect, readingFrequency: number) {
  testKernel()
  const wordsInfos = ['a', 'b'].map((word) => ({
    maleDownloadAudioUrl: `${word}♂`,
    femaleDownloadAudioUrl: `${word}♀`,
  }))
  const settingInfo = { readingEffect, readingFrequency, readingInterval: 10 }
  const initData = { _type: 'DictationCard', count: 2, settingInfo, unitsInfos: [{ wordsInfos }] }
  const shortcuts = { enableShortcuts: vi.fn(), disableShortcuts: vi.fn() }
  player = new DictationPlayer(new DictationCardModel({ id: 'm1', initData }), shortcuts)
  // Runs for failed tests too. A test that disposes the player itself therefore has it disposed
  // twice.
  onTestFinished(() => player.dispose())
  return { player, shortcuts }
}

/**
 * Ends one prompt after another until the status leaves PREPARE. By then the first word is being
 * read, so the last address is kept in heard and the prompts before it are dropped.
 */
function hearAnnouncement() {
  player.playDictation()
  while (player.getState().dictationStatus === DictationStatus.PREPARE) endClip()
  heard.splice(0, heard.length - 1)
}

beforeEach(() => {
  vi.useFakeTimers()
  vi.spyOn(ClipPlayer.prototype, 'play').mockImplementation((address, onEnd = () => {}) => {
    heard.push(address)
    endClip = onEnd
  })
})
afterEach(() => {
  // Emptied in place, since the stub and the tests hold the same array.
  heard.length = 0
  vi.useRealTimers()
  vi.restoreAllMocks()
})

for (const [effect, times, readings] of [
  ['female', 1, ['a♀', 'b♀']],
  ['male', 2, ['a♂', 'a♂', 'b♂', 'b♂']],
  ['mixed', 1, ['a♂', 'b♂']],
  ['mixed', 3, ['a♂', 'a♀', 'a♂', 'b♂', 'b♀', 'b♂']],
] as const)
  test(`${effect} voice, ${times} times: each word is read, then there is time for writing`, () => {
    dictationOf(effect, times)
    hearAnnouncement()
    // With three readings, the third endClip() starts the writing time and no clip, so heard stays
    // at 3 for the first word. Only after the ten seconds of readingInterval does the next word,
    // or the closing prompt, follow.
    for (const word of [1, 2]) {
      expect(player.getState().wordCurrentIndex).toBe(word)
      for (let count = 0; count < times; count++) endClip()
      expect(heard).toHaveLength(word * times)
      vi.advanceTimersByTime(10_000)
    }
    const voice = effect === 'female' ? 'female' : 'male'
    expect(heard).toEqual([...readings, sdkAssets[`orvu_images_dictation_audio_Ready_finish_${voice}`]])
    expect(player.getState()).toMatchObject({ dictationStatus: DictationStatus.END, modalStatus: 'NORMAL' })
  })

// Six of the ten seconds are used up before the pause, and the minute of the pause doesn't count.
// Four are left: after 3.9 there is still silence, and 0.1 later b is read.
test('a pause while the class is writing takes no time away', () => {
  dictationOf('male', 1)
  hearAnnouncement()
  endClip()
  vi.advanceTimersByTime(6000)
  dictationEvents.changeDictationStatus({ status: 'pause' })
  vi.advanceTimersByTime(60_000)
  player.play()
  vi.advanceTimersByTime(3900)
  expect(heard).toEqual(['a♂'])
  vi.advanceTimersByTime(100)
  expect(heard).toEqual(['a♂', 'b♂'])
})

// Five seconds of reading shrink the window. After a tap and the change to full screen, another
// five leave it as it is.
test('the window gets small while words are read, and taps bring it back', () => {
  const { shortcuts } = dictationOf('male', 1)
  hearAnnouncement()
  vi.advanceTimersByTime(5000)
  expect(player.getState().modalStatus).toBe('SIMPLE')
  player.tap()
  player.setFullScreen()
  vi.advanceTimersByTime(5000)
  expect(player.getState().modalStatus).toBe('FULLSCREEN')
  player.dispose()
  expect([shortcuts.disableShortcuts, shortcuts.enableShortcuts].map(({ mock }) => mock.calls.length)).toEqual([1, 1])
})

test('a dictation that is given up begins anew, one that has ended stays so', () => {
  const { model } = dictationOf('male', 1).player
  const status = () => model.data.get('dictationStatus')
  hearAnnouncement()
  player.dispose()
  expect(status()).toBe(DictationStatus.VOLUME)

  // The same player is started again after its disposal, this time to reach the end.
  hearAnnouncement()
  for (let word = 0; word < 2; word++) {
    endClip()
    vi.advanceTimersByTime(10_000)
  }
  player.dispose()
  expect(status()).toBe(DictationStatus.END)
})

// A lone 2 has a clip of its own, while the 2 in 12 or 20 is the plain digit. The zero in 105 is
// spoken, the one in 110 is not.
for (const [number, clips] of [
  [2, 'liang'],
  [10, '10'],
  [12, '1 10 2'],
  [15, '15'],
  [20, '2 10'],
  [100, '1 100'],
  [105, '1 100 0 5'],
  [110, '1 100 1 10'],
  [125, '1 100 2 10 5'],
] as const)
  test(`${number} is spoken as ${clips}`, () => expect(numberClips(number).join(' ')).toBe(clips))
