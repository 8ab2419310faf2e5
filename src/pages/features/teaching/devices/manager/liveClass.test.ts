import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { DeviceStatus, MonitorStatus } from '@pages/classroom'
import { TestLink } from '@pages/stores/global/testing/openTestStore'
import { createClassroom } from '../../../../../../standins/classroom/classroom'
import { createCloud } from '../../../../../../standins/cloud/cloud'
import { presentStudents, room, schoolClass, students, teacher } from '../../../../../../standins/school'
import { connectRpc, type RunningStandIn, startStandIn } from '../../../../../../standins/testing'
import { openTestDevices } from '../testing/openTestDevices'

let cloud: RunningStandIn
let classroom: RunningStandIn
beforeEach(async () => {
  cloud = await startStandIn(createCloud())
  classroom = await startStandIn(createClassroom())
  // The class runs in its own time, so that nobody waits for it.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'Date'] })
})
afterEach(async () => {
  vi.useRealTimers()
  await Promise.all([cloud.close(), classroom.close()])
})

/** The link to the classroom service as the desktop process keeps it: lost now and then, and opened again. */
async function openLink() {
  const events = new TestLink()
  let client: Awaited<ReturnType<typeof connectRpc>> | undefined
  const link = {
    async open() {
      client = await connectRpc(`${classroom.url}/signal`)
      client.socket.on('message', (data) => {
        const message = JSON.parse(String(data))
        if (message.method) events.emit('Message', message)
      })
      events.emit('Open')
    },
    lose() {
      client?.socket.close()
      client = undefined
      events.emit('Close')
    },
    ws: {
      on: events.on,
      isConnected: async () => client !== undefined,
      async call(method: string, param?: unknown) {
        if (!client) throw 'ws not connected, call error'
        return client.call(method, param)
      },
    },
  }
  await link.open()
  return link
}

async function startClass() {
  const link = await openLink()
  const world = openTestDevices({
    cloudUrl: cloud.url,
    ws: link.ws,
    userInfo: { token: teacher.token, userId: teacher.uid } as never,
  })
  const request = { classUid: schoolClass.classUid, deviceGroupUid: room.groupUid, teachingClientId: 'dev-t' }
  const path = '/quendal-gateway/room/teaching/v1/teaching/starting'
  const teachingUid = await world.gateway.post<string>(path, request)
  world.store.set({
    inClassInfo: { teachingUid, classInfo: schoolClass, students, groupInfo: room as never, teachingDuration: 0 },
  })
  return { ...world, link }
}

const calls = async (method: string) => (await classroom.log(method)).map(({ body }) => body as any)
const uidsOf = ({ students: addressed }: any): string[] =>
  addressed.map(({ teachingDeviceUid }: any) => teachingDeviceUid)

test('the devices of the room join the class, go live in batches and come back by themselves', async () => {
  const { manager, store, link, device, happened } = await startClass()
  const liveDevices = () =>
    store.get().teachingDevices.filter(({ monitorStatus }) => monitorStatus === MonitorStatus.connected)
  const allLive = () =>
    expect
      .poll(async () => (await vi.advanceTimersByTimeAsync(100), liveDevices().length), {
        interval: 2,
      })
      .toBe(presentStudents.length)

  await manager.fetchNewDevices()
  manager.startReconnectDevicesTask(true)
  await allLive()
  const [added, ...more] = await calls('teacher.device.addStudent')
  expect(more).toEqual([])
  expect(added).toMatchObject({ noLoginMode: false, classUid: 'class-1', groupUid: 'room-1', teacherUid: 'u-1' })
  expect(added.students).toHaveLength(room.studentDevices.length)
  const batches = await calls('student.desktop.monitor')
  expect(batches.map((batch) => uidsOf(batch).length)).toEqual([5, 5, 2])
  expect(batches[0].screenConfig).toEqual({ width: 256, height: 144, fps: 1, enable: true })

  const { teachingDeviceUid } = store.get().teachingDevices.find(({ deviceUid }) => deviceUid === 'dev-03')!
  await classroom.set({ devices: { 'dev-03': { power: 'off' } } })
  await expect
    .poll(() => device(teachingDeviceUid))
    .toMatchObject({ deviceStatus: DeviceStatus.offline, videoShm: null })
  expect(happened).toContain(`leave activities ["${teachingDeviceUid}"]`)
  await classroom.set({ devices: { 'dev-03': { power: 'on' } } })
  await allLive()
  expect((await calls('teacher.device.addStudent')).slice(1).map(uidsOf)).toEqual([[teachingDeviceUid]])

  link.lose()
  expect(liveDevices()).toEqual([])
  expect(happened).toContain('toast "服务连接断开，正在尝试重启"')
  await link.open()
  await allLive()
  manager.destroy()
})
