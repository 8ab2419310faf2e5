/*
 * Runs several WorkerTimer intervals side by side and checks that ending one leaves the others
 * alone.
 */
import { expect, test } from 'vitest'
import { WorkerTimer } from './WorkerTimer'

test('intervals tick until they are cleared, each on its own', async () => {
  const ticks = { short: 0, long: 0 }
  const short = WorkerTimer.setInterval(() => ticks.short++, 10)
  const long = WorkerTimer.setInterval(() => ticks.long++, 60_000)
  await expect.poll(() => ticks.short).toBeGreaterThan(2)
  WorkerTimer.clearInterval(short)
  // The worker hears of this one after it has ended the other.
  let later = 0
  const next = WorkerTimer.setInterval(() => later++, 10)
  await expect.poll(() => later).toBeGreaterThan(0)
  const atEnd = ticks.short
  // Waiting for more ticks of the new interval gives the cleared one, which had the same period,
  // time to betray itself if it still ran.
  await expect.poll(() => later).toBeGreaterThan(5)
  expect(ticks).toEqual({ short: atEnd, long: 0 })
  for (const interval of [next, long]) WorkerTimer.clearInterval(interval)
})
