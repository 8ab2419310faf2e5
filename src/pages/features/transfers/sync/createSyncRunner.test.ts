/*
 * Counts how often a fake sync is called, to pin down how requests merge, how the pause between
 * retries behaves and when retries end. Two tests use fake timers, so pauses of minutes pass at
 * once; real timers return when each ends.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { createSyncRunner } from './createSyncRunner'

test('however often a sync is asked for while it runs, it runs once more', async () => {
  const sync = vi.fn(() => Promise.resolve())
  const { run } = createSyncRunner(sync, () => {})
  await Promise.all(Array.from({ length: 11 }, run))
  await vi.waitFor(() => expect(sync).toHaveBeenCalledTimes(2))
})

test('what was asked for many times while nothing answered is tried again soon', async () => {
  vi.useFakeTimers()
  onTestFinished(() => void vi.useRealTimers())
  const sync = vi.fn().mockRejectedValue('offline')
  const { run } = createSyncRunner(sync, () => {})
  // Each call sets the pause back to 30 seconds and clears the timer before it, so one retry is
  // due within the minute. Doubling across all ten would put it hours away.
  for (let i = 0; i < 10; i++) await run()
  sync.mockResolvedValue(undefined)
  await vi.advanceTimersByTimeAsync(60_000)
  expect(sync).toHaveBeenCalledTimes(11)
})

test('what has failed is tried again until it succeeds or nobody waits for it', async () => {
  vi.useFakeTimers()
  onTestFinished(() => void vi.useRealTimers())
  const sync = vi.fn().mockRejectedValueOnce('offline').mockRejectedValueOnce('offline').mockResolvedValue(undefined)
  const tell = vi.fn()
  const runner = createSyncRunner(sync, tell)
  await runner.run()
  await vi.advanceTimersByTimeAsync(600_000)
  expect([sync.mock.calls.length, tell.mock.calls.length]).toEqual([3, 2])

  sync.mockRejectedValueOnce('offline')
  await runner.run()
  runner.stop()
  await vi.advanceTimersByTimeAsync(600_000)
  expect(sync).toHaveBeenCalledTimes(4)
})
