/*
 * Checks with fake timers that a click during the turn isn't passed on and that one after it is.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { click, draw } from '../testing/draw'
import { RefreshBtn } from './RefreshBtn'

test('clicks during a turn are ignored', async () => {
  vi.useFakeTimers()
  onTestFinished(() => void vi.useRealTimers())
  const onClick = vi.fn()
  const { host } = draw(<RefreshBtn onClick={onClick} />)
  const button = host.querySelector('button')!
  click(button)
  await vi.advanceTimersByTimeAsync(300)
  click(button)
  expect(onClick).toHaveBeenCalledOnce()
  // 1100 ms after the first click, so the turn of 1000 ms is over.
  await vi.advanceTimersByTimeAsync(800)
  click(button)
  expect(onClick).toHaveBeenCalledTimes(2)
})
