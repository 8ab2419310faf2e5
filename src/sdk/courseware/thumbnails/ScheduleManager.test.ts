/*
 * Checks that the scheduler draws although no idle period is long enough: each faked one leaves 2
 * ms while the default need is 20, so the task has to wait for the 2000 ms limit.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { ScheduleManager } from './ScheduleManager'

afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

test('a picture is drawn within some seconds on a page that moves all the time', async () => {
  vi.useFakeTimers()
  const betweenFrames = { didTimeout: false, timeRemaining: () => 2 }
  vi.stubGlobal('requestIdleCallback', (callback: IdleRequestCallback) => setTimeout(() => callback(betweenFrames), 16))
  const drawn = vi.fn()
  void new ScheduleManager().addTask(async () => drawn(), 'slide')
  await vi.advanceTimersByTimeAsync(1000)
  expect(drawn).not.toHaveBeenCalled()
  await vi.advanceTimersByTimeAsync(1500)
  expect(drawn).toHaveBeenCalledOnce()
})
