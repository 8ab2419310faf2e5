/*
 * Checks that silencing the page reaches only elements still lent out, and what a pool of two does
 * when a third is asked for.
 */
import { expect, test } from 'vitest'
import { audioHackManager } from './audioHackManager'
import { MediaType } from './createMediaElement'
import { initMediaHack } from './initMediaHack'
import { MediaPool } from './MediaPool'

test('silent mode stops whatever was handed out and not given back', () => {
  const { audioHack, videoHack } = initMediaHack()
  const paused: string[] = []
  const take = (name: string, source: typeof audioHack) => {
    const { media, allocId } = source.allocSync()
    media.pause = () => void paused.push(name)
    return allocId
  }
  take('sound', audioHack)
  // Given back at once, so its replaced pause must not be called later.
  audioHack.free(take('finished sound', audioHack))
  take('film', videoHack)
  audioHackManager.setSilentMode()
  expect(paused).toEqual(['sound', 'film'])
})

test('a pool waits for the first click, and lends the oldest element again when all are out', async () => {
  const pool = new MediaPool(2, MediaType.Audio)
  const waiting = pool.alloc('a.mp3')
  document.dispatchEvent(new Event('mouseup'))
  const first = await waiting
  // Keeps the first two loans from falling into the same millisecond.
  await new Promise((resolve) => setTimeout(resolve, 2))
  const second = await pool.alloc('b.mp3')
  const third = await pool.alloc('c.mp3')
  expect(third.media).toBe(first.media)
  // The first id lost its element to the third loan, so freeing it gives false.
  expect([pool.free(first.allocId), pool.free(second.allocId)]).toEqual([false, true])
})
