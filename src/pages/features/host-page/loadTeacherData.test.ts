import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { GlobalStoreState } from '@pages/stores/global'
import { loadTeacherData } from './loadTeacherData'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

const after =
  (ms: number, fails = false) =>
  () =>
    new Promise<void>((resolve, reject) => setTimeout(fails ? () => reject(new Error('请求出错')) : resolve, ms))

for (const [what, fetchUserInfo, endsAtMs] of [
  ['quickly', after(200), 1000],
  ['slowly', after(1500), 1500],
  ['not at all', after(100, true), 1000],
] as const)
  test(`a new teacher's data that comes ${what} leaves the loading state after ${endsAtMs} ms`, async () => {
    const state = {
      userInfo: { token: 't' },
      fetchUserInfo: vi.fn(fetchUserInfo),
      fetchUserIsManager: after(50),
      initStorage: after(50),
      fetchWorkspaceClasses: after(50),
    } as unknown as GlobalStoreState
    void loadTeacherData({ get: () => state, set: (change) => void Object.assign(state, change) })
    expect(state).toMatchObject({ initDataLoading: true, appUserMode: 'login' })
    expect(state.fetchUserInfo).toHaveBeenCalledWith('t')

    await vi.advanceTimersByTimeAsync(endsAtMs - 1)
    expect(state.initDataLoading).toBe(true)
    await vi.advanceTimersByTimeAsync(1)
    expect(state.initDataLoading).toBe(false)
  })
