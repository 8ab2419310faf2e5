import { expect, test } from 'vitest'
import { WorkerTimer } from './WorkerTimer'

test('intervals tick until they are cleared, each on its own', async () => {
  const ticks = { short: 0, long: 0 }
  const short = WorkerTimer.setInterval(() => ticks.short++, 10)
  const long = WorkerTimer.setInterval(() => ticks.long++, 60_000)
  await expect.poll(() => ticks.short).toBeGreaterThan(2)
  WorkerTimer.clearInterval(short)
  await new Promise((resolve) => setTimeout(resolve, 50))
  const atEnd = ticks.short
  await new Promise((resolve) => setTimeout(resolve, 100))
  expect(ticks).toEqual({ short: atEnd, long: 0 })
  WorkerTimer.clearInterval(long)
})
