import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { ClassroomTimer, digitsOf, TimerType } from './ClassroomTimer'
import { timerSoundPlayer, timerSounds } from './timerSoundPlayer'

const shortcuts = { enableShortcuts: vi.fn(), disableShortcuts: vi.fn() }
const played = vi.spyOn(timerSoundPlayer, 'play')
beforeEach(() => {
  vi.useFakeTimers()
  sessionStorage.clear()
  played.mockReset().mockImplementation(() => {})
})
afterEach(() => vi.useRealTimers())

/** Digit by digit, from the five minutes at the start. */
function countdownOf(time: number) {
  const timer = new ClassroomTimer(shortcuts)
  digitsOf(time).forEach((digit, index) => {
    while (digitsOf(timer.getState().time)[index] !== digit) timer.changeDigit(index, 1)
  })
  return timer
}

test('a countdown warns three times, ends with a sound and starts over after a reset', () => {
  const timer = countdownOf(5)
  timer.changePlayStatus()
  vi.advanceTimersByTime(5000)
  const { warning, ending } = timerSounds
  expect(played.mock.calls.map(([options]) => options?.src)).toEqual([warning, warning, warning, ending])
  expect(timer.getState()).toMatchObject({ time: 0, timerStatus: 'END', playStatus: 'PAUSE', modalStatus: 'NORMAL' })
  timer.changePlayStatus()
  expect(timer.getState().playStatus).toBe('PAUSE')
  timer.resetTime()
  expect(timer.getState()).toMatchObject({ time: 5, timerStatus: 'READY' })
})

test('left alone a running timer gets small, and a tap brings it back', () => {
  const timer = countdownOf(120)
  timer.setFullScreen()
  expect(timer.getState().modalStatus).toBe('NORMAL')
  timer.changePlayStatus()
  vi.advanceTimersByTime(5000)
  expect(timer.getState().modalStatus).toBe('SIMPLE')
  timer.changeModalStatusToNormal()
  timer.setFullScreen()
  expect(shortcuts.disableShortcuts).toHaveBeenCalledOnce()
  timer.changeModalStatusToNormal()
  expect(shortcuts.enableShortcuts).toHaveBeenCalledOnce()
})

test('a countdown that ends while the panel is small shows it and stays', () => {
  const timer = countdownOf(6)
  timer.changePlayStatus()
  vi.advanceTimersByTime(5500)
  expect(timer.getState().modalStatus).toBe('SIMPLE')
  vi.advanceTimersByTime(10000)
  expect(timer.getState()).toMatchObject({ timerStatus: 'END', modalStatus: 'NORMAL' })
})

test('a page whose timers come late loses no second', () => {
  const timer = countdownOf(60)
  const now = performance.now.bind(performance)
  const late = vi.spyOn(performance, 'now').mockImplementation(() => now() * 1.25)
  timer.changePlayStatus()
  vi.advanceTimersByTime(16500)
  expect(timer.getState().time).toBe(40)
  late.mockRestore()
})

test('the next timer begins where the last countdown did', () => {
  countdownOf(120).changePlayStatus()
  expect(new ClassroomTimer(shortcuts).getState().time).toBe(120)
})

test('the other way of counting begins anew', () => {
  const timer = countdownOf(60)
  timer.setTimerType(TimerType.CLOCK)
  timer.changePlayStatus()
  vi.advanceTimersByTime(3000)
  expect(timer.getState().time).toBe(3)
  timer.setTimerType(TimerType.COUNTDOWN)
  expect(timer.getState()).toMatchObject({ time: 60, playStatus: 'PAUSE' })
})
