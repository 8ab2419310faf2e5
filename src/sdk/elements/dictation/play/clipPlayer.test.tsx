/*
 * Checks ClipPlayer with a stub for the media element's play(), so no sound is really played.
 * media() finds the element through the latest call of that stub and has nothing to return before
 * a clip was started.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { testKernel } from '../../../testing/testKernel'
import { DictationCardModel } from '../DictationCardModel'
import { dictationEvents } from '../dictationEvents'
import { ClipPlayer } from './ClipPlayer'

afterEach(() => vi.restoreAllMocks())

function clipPlayer() {
  testKernel()
  const card = new DictationCardModel({ id: 'm1', initData: { _type: 'DictationCard' } })
  const play = vi.spyOn(HTMLMediaElement.prototype, 'play').mockResolvedValue()
  return { card, play, player: new ClipPlayer(card), media: () => play.mock.contexts.at(-1) as HTMLMediaElement }
}

// The error during the pause must not reach onEnd. After resume() the stub rejects, and that
// counts as the end, once. The rejection arrives asynchronously, hence the polling.
test('a reading that fails during a pause waits for the end of the pause', async () => {
  const { player, play, media } = clipPlayer()
  const onEnd = vi.fn()
  player.play('/missing.mp3', onEnd)
  player.pause()
  media().dispatchEvent(new Event('error'))
  expect(onEnd).not.toHaveBeenCalled()
  play.mockRejectedValue(new DOMException('', 'NotSupportedError'))
  player.resume()
  await expect.poll(() => onEnd.mock.calls.length).toBe(1)
})

test('readings are as loud as the slider says, unless a host sets the loudness of the system', () => {
  const { card, player, media } = clipPlayer()
  card.data.set('volume', 0.4)
  player.play('/a.mp3')
  expect(media().volume).toBe(0.4)
  // Having a listener for the system volume is what makes the host count as in charge: the
  // slider's 0.4 then gives way to 1.
  const host = dictationEvents.onSystemVolumeChange(() => {})
  player.play('/b.mp3')
  expect(media().volume).toBe(1)
  host.dispose()
})
