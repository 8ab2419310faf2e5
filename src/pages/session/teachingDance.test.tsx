import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { AppUserMode } from '@pages/classroom'
import { openTestSession, runningClass } from './testing/openTestSession'
import { createTeachingDance } from './teachingDance'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => {
  vi.useRealTimers()
  vi.restoreAllMocks()
})

function dance(appUserMode = AppUserMode.login) {
  const { store, tools } = openTestSession({ inClassInfo: runningClass, appUserMode })
  const keepTeaching = vi.fn(async () => {})
  const check = vi.fn(async () => {})
  return { store, keepTeaching, check, dance: createTeachingDance(tools, { keepTeaching }, check) }
}

test('the cloud hears of a running class every ten minutes, and no more after its end', () => {
  const { store, keepTeaching, dance: beats } = dance()
  beats.startDance(true)
  beats.startDance(true)
  vi.advanceTimersByTime(0)
  expect(keepTeaching.mock.calls).toEqual([['t-1']])
  vi.advanceTimersByTime(600_000)
  expect(keepTeaching).toHaveBeenCalledTimes(2)
  store.set({ inClassInfo: null })
  vi.advanceTimersByTime(1_200_000)
  expect(keepTeaching).toHaveBeenCalledTimes(2)
})

test('without login the cloud hears nothing', () => {
  const { keepTeaching, dance: beats } = dance(AppUserMode.noLogin)
  beats.startDance(true)
  vi.advanceTimersByTime(600_000)
  expect(keepTeaching).not.toHaveBeenCalled()
})

test('the class is checked when the window was hidden for five minutes', () => {
  const { check, dance: beats } = dance()
  const show = (isShown: boolean) => {
    vi.spyOn(document, 'hidden', 'get').mockReturnValue(!isShown)
    document.dispatchEvent(new Event('visibilitychange'))
  }
  const hideFor = (seconds: number) => {
    show(false)
    vi.advanceTimersByTime(seconds * 1000)
    show(true)
  }
  beats.init()
  show(true)
  hideFor(299)
  expect(check).not.toHaveBeenCalled()
  hideFor(300)
  expect(check).toHaveBeenCalledTimes(1)
  beats.destroy()
  hideFor(300)
  expect(check).toHaveBeenCalledTimes(1)
})
