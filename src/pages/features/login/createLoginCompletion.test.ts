import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { DeviceInfo } from '@pages/classroom'
import { createCloud } from '../../../../standins/cloud/cloud'
import type { PlannedAnswer } from '../../../../standins/frame/control'
import { type RunningStandIn, startStandIn } from '../../../../standins/testing'
import { openTestSession } from '@pages/session/testing/openTestSession'
import { createLoginCompletion } from './createLoginCompletion'

let cloud: RunningStandIn
beforeEach(async () => {
  cloud = await startStandIn(createCloud())
})
afterEach(() => cloud.close())

const statusQuery = 'GET /quendal-gateway/room/teaching/v1/user/teaching/status'
const record = 'POST /quendal-gateway/user/common/v1/device/dev-t/login/record'
const kickOut = (device: string) => `DELETE /quendal-gateway/user/common/v2/device/${device}/login`
const endTeaching = 'DELETE /quendal-gateway/room/teaching/v1/teaching/t-9'
const taughtElsewhere = { code: '000000', data: { teachingStatus: true, teachingUid: 't-9' } }

function signIn(askToEndOtherClass: () => Promise<boolean> = async () => true) {
  const { store, gateway, session, happened } = openTestSession({
    cloudUrl: cloud.url,
    device: { deviceId: 'dev-t' } as DeviceInfo,
  })
  const leaving = new EventTarget()
  const openApp = vi.fn()
  const errors: string[] = []
  const complete = createLoginCompletion({
    store,
    gateway,
    logger: { info: (...args) => void happened.push(args.join(' ')) },
    fetchUserTeachingStatus: session.fetchUserTeachingStatus,
    deleteTeaching: session.deleteTeaching,
    askToEndOtherClass,
    showError: (message) => void errors.push(message),
    onLeave(handler) {
      leaving.addEventListener('leave', handler)
      return () => leaving.removeEventListener('leave', handler)
    },
    openApp,
  })
  return {
    store,
    openApp,
    errors,
    happened,
    done: complete('tok-1', { token: 'tok-1', phone: '13800001234', uid: 'u-1' }),
    leave: () => leaving.dispatchEvent(new Event('leave')),
  }
}

for (const [name, answers, requests] of [
  ['nobody else is signed in', {}, [statusQuery, record]],
  [
    'the account is signed in on another device',
    { [record]: { code: '000000', data: { clientId: 'dev-9', hasLogin: true } } },
    [statusQuery, record, kickOut('dev-9')],
  ],
  ['the cloud does not know where the account teaches', { [statusQuery]: { code: '999999' } }, [statusQuery]],
  [
    'the account teaches elsewhere, which the teacher ends',
    { [statusQuery]: taughtElsewhere },
    [statusQuery, endTeaching, record],
  ],
] as [string, Record<string, PlannedAnswer>, string[]][])
  test(`a login leads into the app: ${name}`, async () => {
    await cloud.set({ answers })
    const { store, openApp, happened, done } = signIn()
    await done
    expect(store.get().userInfo).toMatchObject({ uid: 'u-1' })
    expect(openApp).toHaveBeenCalledOnce()
    await vi.waitFor(async () => {
      const asked = (await cloud.log()).map(({ endpoint }) => endpoint)
      expect(asked.sort()).toEqual([...requests].sort())
    })
    expect(happened.join()).not.toMatch(/tok-1|13800001234/)
  })

test('a class elsewhere that does not end is told, and the login goes on', async () => {
  await cloud.set({ answers: { [statusQuery]: taughtElsewhere, [endTeaching]: { code: '999999' } } })
  const { openApp, errors, done } = signIn()
  await done
  await vi.waitFor(() => expect(errors).toEqual(['结束授课失败']))
  expect(openApp).toHaveBeenCalledOnce()
})

test('a login that the cloud takes back at once opens nothing', async () => {
  await cloud.set({ answers: { [statusQuery]: taughtElsewhere } })
  const { store, openApp, done } = signIn(async () => {
    store.get().cleanUserInfo()
    throw new Error('refused')
  })
  expect(await done).toBe(false)
  expect([store.get().userInfo, openApp.mock.calls]).toEqual([null, []])
})

test('nobody is half signed in after a declined question or a closed window', async () => {
  await cloud.set({ answers: { [statusQuery]: [taughtElsewhere, taughtElsewhere] } })
  const declined = signIn(async () => false)
  await declined.done
  expect(declined.store.get().userInfo).toBeNull()
  expect(declined.openApp).not.toHaveBeenCalled()

  const ask = vi.fn(() => new Promise<boolean>(() => {}))
  const closed = signIn(ask)
  await vi.waitFor(() => expect(ask).toHaveBeenCalled())
  expect(closed.store.get().userInfo).toEqual({ token: 'tok-1' })
  closed.leave()
  expect(closed.store.get().userInfo).toBeNull()
})
