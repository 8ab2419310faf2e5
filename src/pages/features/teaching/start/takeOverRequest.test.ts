import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { runningClass } from '@pages/session/testing/openTestSession'
import { createCloud } from '../../../../../standins/cloud/cloud'
import { type RunningStandIn, startStandIn } from '../../../../../standins/testing'
import { answerTakeOverRequests } from './answerTakeOverRequests'
import { openTestTeaching } from './testing/openTestTeaching'

let cloud: RunningStandIn
beforeEach(async () => {
  cloud = await startStandIn(createCloud())
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] })
})
afterEach(() => {
  vi.useRealTimers()
  return cloud.close()
})

const apply = 'thing.service.applyTeaching'
const cancel = 'thing.service.cancelApplyTeaching'
const answers = async () => (await cloud.log()).flatMap(({ endpoint }) => endpoint.match(/apply\/(.*)/)?.[1] ?? [])

function teachWithRequest() {
  const world = openTestTeaching({ cloudUrl: cloud.url, inClassInfo: runningClass })
  const inFront: boolean[] = []
  answerTakeOverRequests(world.tools, (isNeeded) => inFront.push(isNeeded))
  world.pull(apply, { applyUid: 'a1' })
  return { ...world, inFront }
}

test('without an answer the class ends after a minute, and nobody is told', async () => {
  const { dialogs, store, pull, inFront } = teachWithRequest()
  expect(inFront).toEqual([true])
  expect(dialogs[0].cancelText).toBe('结束授课 60s')
  pull(apply, { applyUid: 'a2' })
  vi.advanceTimersByTime(59_000)
  expect(dialogs.map(({ cancelText }) => cancelText)).toEqual(['结束授课 1s'])
  expect(store.get().isTeaching()).toBe(true)
  vi.advanceTimersByTime(1000)
  await vi.waitFor(() => expect(store.get().isTeaching()).toBe(false))
  expect(dialogs).toEqual([])
  expect(inFront).toEqual([true, false])
  expect(await answers()).toEqual([])
})

test('handing over tells the cloud first and then ends the class', async () => {
  const { press, store } = teachWithRequest()
  await press('结束授课 60s')
  await vi.waitFor(() => expect(store.get().isTeaching()).toBe(false))
  expect(await answers()).toEqual(['a1/pass'])
})

test('a class that the cloud would not hand over goes on', async () => {
  const { press, store, toasts } = teachWithRequest()
  await cloud.set({
    answers: { 'POST /quendal-gateway/room/teaching/v1/teaching/apply/a1/pass': { code: '500000' } },
  })
  await press('结束授课 60s')
  await vi.waitFor(() => expect(toasts).toContain('通过授课申请失败'))
  expect(store.get().isTeaching()).toBe(true)
})

test('a kept class goes on, and what comes late for the request changes nothing', async () => {
  const { press, pull, store, toasts } = teachWithRequest()
  await press('继续授课')
  await vi.waitFor(() => expect(toasts).toEqual(['继续授课申请成功']))
  expect(await answers()).toEqual(['a1/unpass'])
  pull(cancel)
  vi.advanceTimersByTime(60_000)
  expect(toasts).toHaveLength(1)
  expect(store.get().isTeaching()).toBe(true)
})

test('a request that is taken back leaves the class alone', () => {
  const { pull, dialogs, toasts, store } = teachWithRequest()
  pull(cancel)
  expect(dialogs).toEqual([])
  expect(toasts).toEqual(['对方取消授课申请'])
  expect(store.get().isTeaching()).toBe(true)
})

test('a request for the last class goes with it and does not end the one begun since', async () => {
  const { store, dialogs } = teachWithRequest()
  store.set({ inClassInfo: { ...runningClass, teachingUid: 't-2' } })
  await vi.waitFor(() => expect(dialogs).toEqual([]))
  vi.advanceTimersByTime(60_000)
  expect(store.get().isTeaching()).toBe(true)
})
