import { DeviceStatus, MemberStatus, MonitorStatus, TeachingActivityType } from '@pages/classroom'
import { findMember } from '@pages/features/teaching/activities/memberLists'
import { createActivityManager } from '@pages/features/teaching/activities/manager/createActivityManager'
import { openTestActivities } from '@pages/features/teaching/activities/testing/openTestActivities'
import { createActivityMembers } from '@pages/features/teaching/devices/operations/activityMembers'
import { openTestDevices } from '@pages/features/teaching/devices/testing/openTestDevices'
import { isEqual } from 'lodash-es'
import { setTimeout as pause } from 'node:timers/promises'
import { afterEach, beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { createClassroom } from '../../../standins/classroom/classroom'
import { createCloud } from '../../../standins/cloud/cloud'
import { presentStudents, room, schoolClass, students, teacher } from '../../../standins/school'
import { type RunningStandIn, startStandIn } from '../../../standins/testing'
import { WebsocketClient } from '../classroom-link/WebsocketClient'

const { teacher_broadcast, student_broadcast, black_screen, mute, homework, offline } = TeachingActivityType

let cloud: RunningStandIn
let classroom: RunningStandIn
let link: WebsocketClient
beforeEach(async () => {
  // The class runs in its own time, so that nobody waits for it.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval', 'Date'] })
  cloud = await startStandIn(createCloud())
  classroom = await startStandIn(createClassroom())
  const logger = { info() {}, error() {} } as never
  link = new WebsocketClient(
    `${classroom.url.replace('http', 'ws')}/signal`,
    { heartbeat: false, reconnect: false },
    logger,
  )
  const opened = new Promise<void>((resolve) => link.once('Open', () => resolve()))
  link.connect()
  await opened
})
afterEach(async () => {
  link.close()
  vi.useRealTimers()
  await Promise.all([cloud.close(), classroom.close()])
})

/** When calls that have no answer yet were made, in real time. */
const calls = new Set<number>()

/** Time stands still while an answer is on its way. One that takes so long won't come. */
async function passTime() {
  do await pause(1)
  while ([...calls].some((madeAt) => performance.now() - madeAt < 50))
  await vi.advanceTimersByTimeAsync(200)
}

/** Lets the class go on until it is as expected, but no longer than a teacher would wait. */
async function comesTo(look: () => unknown, expected: unknown, patienceMs = 100_000) {
  for (const end = Date.now() + patienceMs; Date.now() < end && !isEqual(look(), expected);) await passTime()
  expect(look()).toEqual(expected)
}

/** What comes of it, while time passes. */
async function passing<Result>(action: Promise<Result>): Promise<Result> {
  let isDone = false
  const end = () => void (isDone = true)
  action.then(end, end)
  while (!isDone) await passTime()
  return action
}

async function startClass() {
  const ws = {
    on: (...listening: Parameters<WebsocketClient['on']>) => link.on(...listening),
    isConnected: async () => link.isConnected(),
    async call(method: string, param?: unknown) {
      const madeAt = performance.now()
      calls.add(madeAt)
      return link.call(method, param).finally(() => calls.delete(madeAt))
    },
  }
  const { store, gateway, tools, manager } = openTestDevices({
    cloudUrl: cloud.url,
    ws,
    userInfo: { token: teacher.token, userId: teacher.uid } as never,
  })
  const activities = createActivityManager({
    ...openTestActivities({ ws }).tools,
    ...createActivityMembers(tools),
    store,
  })
  tools.partners.activities = activities

  const request = { classUid: schoolClass.classUid, deviceGroupUid: room.groupUid, teachingClientId: 'cli-t' }
  const teachingUid = await gateway.post<string>('/quendal-gateway/room/teaching/v1/teaching/starting', request)
  store.set({
    inClassInfo: { teachingUid, classInfo: schoolClass, students, groupInfo: room as never, teachingDuration: 0 },
  })
  await manager.fetchNewDevices()
  manager.startReconnectDevicesTask(true)
  onTestFinished(() => {
    manager.destroy()
    activities.destroy()
  })
  return { store, activities }
}

/** Of the classroom service, with which activities are brought to the devices. */
const activityCalls = 'Broadcast|management|classWork|forward'

for (const [trouble, title, startsWithinMs] of [
  ['refuse', 'refuses each call once', 20_000],
  // Each time the client waits half a minute for the answer.
  ['silent', 'leaves each call once without an answer', 80_000],
] as const) {
  test(`a lesson goes on when the classroom service ${title}`, async () => {
    await classroom.trouble(trouble)
    const { store, activities } = await startClass()
    const devices = () => store.get().teachingDevices
    const liveScreens = () => devices().filter(({ monitorStatus }) => monitorStatus === MonitorStatus.connected).length
    await comesTo(liveScreens, presentStudents.length, startsWithinMs)

    /** A link is lost for a moment. The service calls the device itself, or leaves that to the client. */
    async function loseLink(seat: number, isFoundAgain: boolean) {
      const { teachingDeviceUid: uid } = devices()[seat]
      await classroom.set({ devices: { [uid]: { power: 'off' } } })
      await comesTo(liveScreens, presentStudents.length - 1)
      await classroom.set({ devices: { [uid]: { power: 'on', ...(isFoundAgain && { joinedAs: uid }) } } })
      // One computer is off all the time, and nobody waits until the service says so.
      await comesTo(liveScreens, presentStudents.length, 10_000)
    }

    for (const type of [teacher_broadcast, student_broadcast, black_screen, mute, offline, homework]) {
      const leftOut = () => {
        const members = activities.getActivity(type)?.getMemberList() ?? []
        return devices().filter(
          ({ deviceStatus, teachingDeviceUid }) =>
            deviceStatus === DeviceStatus.connected &&
            findMember(members, { teachingDeviceUid })?.status !== MemberStatus.ing,
        ).length
      }
      await classroom.trouble(trouble, activityCalls)
      const begin = async () => {
        await activities.createActivity(type)
        const chosen = type === student_broadcast ? devices().slice(0, 1) : devices()
        return (await activities.startActivity(type, chosen)).success
      }
      // Whoever is told that it failed presses again.
      while (!(await passing(begin()))) continue
      await comesTo(leftOut, 0)

      await classroom.trouble(trouble, activityCalls)
      for (const isFoundAgain of [false, true]) {
        await loseLink(3, isFoundAgain)
        await comesTo(leftOut, 0)
      }
      activities.endActivity(type)
    }
  })
}
