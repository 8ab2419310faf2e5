import { afterEach, beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import type { DeviceInfo, WorkspaceClass } from '@pages/classroom'
import type { NodeMetaData } from '@shared/channels/transfers'
import { createCloud } from '../../../../../standins/cloud/cloud'
import { schoolClass, students } from '../../../../../standins/school'
import { type RunningStandIn, startStandIn } from '../../../../../standins/testing'
import { createClassStart } from './createClassStart'
import { openTestTeaching } from './testing/openTestTeaching'

let cloud: RunningStandIn
beforeEach(async () => {
  cloud = await startStandIn(createCloud())
})
afterEach(() => cloud.close())

const starting = 'POST /quendal-gateway/room/teaching/v1/teaching/starting'
const elsewhere = 'GET /quendal-gateway/room/teaching/v1/user/teaching/status'
const clazz: WorkspaceClass = schoolClass
const teachingPeer = (inClassInfo: object) => ({ appMetaData: { teaching: true, inClassInfo } as NodeMetaData })

function openClassPage(state: Parameters<typeof openTestTeaching>[0] = {}) {
  const world = openTestTeaching({ cloudUrl: cloud.url, ...state })
  return { ...world, startTeaching: createClassStart(world.tools) }
}

test('the chosen class starts in the chosen room, and cloud and network hear of it', async () => {
  const { startTeaching, store, happened } = openClassPage()
  await startTeaching(clazz)
  const [{ body }] = await cloud.log(starting)
  expect(body).toEqual({ classUid: 'class-1', deviceGroupUid: 'room-1', unitId: 'unit-1', teachingClientId: 'dev-t' })
  const { inClassInfo } = store.get()
  expect(inClassInfo).toMatchObject({ classInfo: clazz, students, groupInfo: { groupUid: 'room-1' } })
  expect(happened).toContain(`report enter_teaching {"teaching_uid":"${inClassInfo!.teachingUid}"}`)
  expect(happened.find((entry) => entry.startsWith('regist'))).toContain('"teaching":true')
})

for (const [obstacle, said, state, change] of [
  ['the classroom service is away', '服务暂未连接,请稍后再试', { device: { deviceId: 'dev-t' } as DeviceInfo }],
  ['no room is chosen', '未绑定设备或者设备没有分组', { selectedGroupInfo: null }],
  ['the class has no students', '所选班级无学生信息，是否前往录入？', {}, { studentCount: 0 }],
] as const) {
  test(`no class starts while ${obstacle}`, async () => {
    const { startTeaching, toasts, dialogs, happened } = openClassPage(state)
    void startTeaching({ ...clazz, ...change })
    expect([...toasts, ...dialogs.map(({ title }) => title)]).toEqual([said])
    expect(happened).toEqual([])
  })
}

test('a class opens with its devices, unless the cloud takes its time to name them', async () => {
  const { startTeaching, store } = openClassPage()
  await startTeaching(clazz)
  expect(store.get().teachingDevices).toMatchObject([{ bindUserUid: students[0].studentUid }])

  const slow = openClassPage()
  slow.tools.fetchDevicesAhead = () => new Promise(() => {})
  await slow.startTeaching(clazz)
  expect([slow.store.get().isTeaching(), slow.store.get().teachingDevices]).toEqual([true, []])
})

test('a storage driver that does not answer keeps nobody from teaching', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout'] })
  onTestFinished(() => void vi.useRealTimers())
  const { startTeaching, store, tools } = openClassPage()
  tools.accNode.listNode = () => new Promise(() => {})
  const start = startTeaching(clazz)
  await vi.advanceTimersByTimeAsync(3000)
  vi.useRealTimers()
  await start
  expect(store.get().isTeaching()).toBe(true)
})

test('a room that a colleague teaches in stays theirs', async () => {
  const { startTeaching, peers, dialogs, happened } = openClassPage()
  peers.push(teachingPeer({ groupUid: 'room-1' }))
  await startTeaching(clazz)
  expect(dialogs[0].title).toBe('该机房设备已在授课中')
  expect(happened).toEqual([])
})

for (const [answer, starts] of [
  ['取 消', false],
  ['继续授课', true],
] as const) {
  test(`a class taught elsewhere ${starts ? 'starts' : 'does not start'} here after "${answer}"`, async () => {
    const { startTeaching, peers, press, store } = openClassPage()
    peers.push(teachingPeer({ classUid: 'class-1', groupUid: 'room-2' }))
    await cloud.set({ answers: { [elsewhere]: { code: '000000', data: { teachingStatus: true } } } })
    const started = startTeaching(clazz)
    await press('确 认')
    await press(answer)
    await started
    expect(store.get().isTeaching()).toBe(starts)
  })
}

test('the default class has as many students as the room has devices for them', async () => {
  const { startTeaching, roomDevices, store } = openClassPage()
  roomDevices.push({ clientId: 'cli-01' }, { clientId: 'dev-t' }, { clientId: 'cli-02' })
  await startTeaching({ ...clazz, defaultClass: true, studentCount: 0 })
  expect(store.get().inClassInfo?.students).toEqual(students.slice(0, 2))
})

for (const [code, said] of [
  ['050001', '该机房不存在任何设备'],
  ['500000', '进入授课失败'],
] as const) {
  test(`the gateway's code ${code} is told as "${said}"`, async () => {
    const { startTeaching, toasts, store } = openClassPage()
    await cloud.set({ answers: { [starting]: { code } } })
    await startTeaching(clazz)
    expect(toasts).toEqual([said])
    expect(store.get().isTeaching()).toBe(false)
  })
}

test('two quick clicks start one class', async () => {
  const { startTeaching } = openClassPage()
  await Promise.all([startTeaching(clazz), startTeaching(clazz)])
  expect(await cloud.log(starting)).toHaveLength(1)
})
