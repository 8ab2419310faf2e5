/*
 * Plays sounds in the browser and spies on the native play method, whose call contexts show which
 * audio element was used.
 */
import { expect, test, vi } from 'vitest'
import { pointer } from '../../testing/pointer'
import { AnimationAudioPlayer } from './AnimationAudioPlayer'

test('a sound that is stopped while it loads stays silent, and one of the same name plays the same file', async () => {
  // Pages stay silent until they are touched.
  await pointer.click({ x: 1, y: 1 })
  await expect.poll(() => navigator.userActivation.hasBeenActive).toBe(true)
  const play = vi.spyOn(HTMLMediaElement.prototype, 'play')
  const player = new AnimationAudioPlayer()
  const starting = player.play({ name: '鼓掌', source: 'the stored hash' })
  player.stopAll()
  await starting
  const audio = play.mock.contexts[0] as HTMLAudioElement
  // A ready state above 0 means the file has begun to load, so the silence is checked after
  // loading and not merely before it.
  await expect.poll(() => audio.readyState).toBeGreaterThan(0)
  expect(audio.paused).toBe(true)

  await player.play({ name: '鼓掌', source: { _type: 'AppUri', url: 'other.mp3' } })
  expect(play.mock.contexts[1]).toBe(audio)
  expect(audio.paused).toBe(false)
  // This sound never reaches the native method, so the count stays at two.
  await player.play({ name: '无', source: '' })
  expect(play).toHaveBeenCalledTimes(2)
  player.clear()
  play.mockRestore()
})
