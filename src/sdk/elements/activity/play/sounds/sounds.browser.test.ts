/*
 * Checks in a real browser that sounds and queued jobs keep their order, since the outcome hangs
 * on the `ended` events of real media elements. Each test gets a pool of its own, whose elements
 * are given back afterwards.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { sdkAssets } from '../../../../assets/sdkAssets'
import { pointer } from '../../../../testing/pointer'
import { ActivityAudioPool } from './ActivityAudioPool'
import { JobQueue } from './JobQueue'

const click = sdkAssets.orvu_images_activity_audio_click
const getIn = sdkAssets.orvu_images_activity_audio_get_in

let pool: ActivityAudioPool
beforeEach(async () => {
  pool = new ActivityAudioPool()
  // Pages stay silent until they are touched.
  await pointer.click({ x: 1, y: 1 })
  await expect.poll(() => navigator.userActivation.hasBeenActive).toBe(true)
})
afterEach(() => pool.resetAudios())

test('sounds follow one another, each when the one before has ended', async () => {
  const heard: string[] = []
  const queue = new JobQueue()
  for (const src of [click, getIn, click])
    queue.push((next) => {
      // Read before `play` sets the next source, so the element still tells whether the sound
      // before it came to its end.
      heard.push(pool.getAudio('COMMON').ended ? 'after the end' : 'first')
      void pool.play({ type: 'COMMON', src, ended: next })
    })
  queue.push(() => heard.push('done'))
  queue.start()
  await expect.poll(() => heard).toEqual(['first', 'after the end', 'after the end', 'done'])
})

test('a sound that takes the place of another one ends both', async () => {
  const ended: string[] = []
  // Both sounds share the channel's element. The first is cut off, but its listener stays there
  // and fires when the second one ends.
  void pool.play({ type: 'COMMON', src: getIn, ended: () => ended.push('first') })
  expect(await pool.play({ type: 'COMMON', src: click, ended: () => ended.push('second') })).toBe(true)
  await expect.poll(() => ended).toEqual(['first', 'second'])
  expect(await pool.play({ type: 'COMMON', src: '/nothing.mp3', ended: () => ended.push('missing') })).toBe(false)
})

test('a queue that is cleared or stopped ends with the job that runs', () => {
  const done: number[] = []
  const queue = new JobQueue<number>()
  let goOn = (_value?: number) => {}
  const job = (next: typeof goOn, value = 0) => {
    done.push(value)
    goOn = next
  }
  queue.push(job)
  queue.push(job)
  queue.push(job)
  queue.start()
  goOn(1)
  queue.stop()
  // The queue is stopped, so this 2 is lost and the third job stays in the row. `start` later runs
  // it without a value, which gives the last 0.
  goOn(2)
  expect([done, queue.getLength()]).toEqual([[0, 1], 1])
  queue.start()
  queue.push(job)
  queue.clear()
  goOn(3)
  expect(done).toEqual([0, 1, 0])
})
