import { afterEach, expect, test, vi } from 'vitest'
import { AppUserMode, TeachingActivityType } from '@pages/classroom'
import { toFileName } from '@shared/fileNames'
import { openTestActivities, testDevice } from '../../testing/openTestActivities'
import { savedHomeworkName } from './savedHomeworkName'

const { homework, lesson_activity } = TeachingActivityType
const statusPath = '/quendal-gateway/room/teaching/v1/student/collectwork/status'

afterEach(() => void vi.useRealTimers())

test('a homework collection follows who has handed in, and keeps when it ran by the clock of the cloud', async () => {
  vi.useFakeTimers({ now: 50_000, toFake: ['Date'] })
  const { manager, start, classroom, cloud, store } = openTestActivities()
  await start(homework, ['a', 'b'])
  expect(classroom.calls[0]).toMatchObject({
    method: 'student.classWork.startCollectClassWork',
    param: { students: [{ teachingDeviceUid: 'a' }, { teachingDeviceUid: 'b' }], dirUid: 'dir-1' },
  })

  cloud.answers[statusPath] = true
  const hasHandedIn = (studentUid: string) =>
    classroom.emit('Message', { method: 'student.classWork.notifyGetClassWorkStatus', param: { studentUid } })
  hasHandedIn('student-b')
  hasHandedIn('somebody')
  await expect
    .poll(() => store.get().teachingActivityStates[0].memberList.map(({ isUp }) => isUp))
    .toEqual([false, true])
  expect(cloud.calls.filter(({ method }) => method === statusPath)).toHaveLength(1)

  vi.setSystemTime(90_000)
  manager.endActivity(homework)
  expect(cloud.calls.at(-1)?.method).toBe('/quendal-gateway/room/teaching/v1/teaching/detail/detail-1')
  expect(store.get().latelyClassHomeWorkCacheMap).toEqual({ 'class-1': { startTime: 1000, endTime: 41_000 } })
  expect(store.get().teachingNotices.map(({ message }) => message)).toEqual(['作业收取结束，可前往作业空间查看'])
})

test('a student who has handed in is asked about again when the cloud refuses to tell', async () => {
  vi.useFakeTimers()
  const { start, classroom, cloud, store } = openTestActivities()
  await start(homework, ['a'])
  cloud.answers[statusPath] = new Error('busy')
  classroom.emit('Message', {
    method: 'student.classWork.notifyGetClassWorkStatus',
    param: { studentUid: 'student-a' },
  })
  await vi.advanceTimersByTimeAsync(1000)
  cloud.answers[statusPath] = true
  await vi.advanceTimersByTimeAsync(10_000)
  expect(store.get().teachingActivityStates[0].memberList[0].isUp).toBe(true)
})

test('without login, homework comes to a folder of this computer under names that tell whose it is', async () => {
  vi.useFakeTimers({ now: new Date(2027, 0, 5, 9, 30), toFake: ['Date'] })
  const { manager, start, cloud, students, happened } = openTestActivities({
    appUserMode: AppUserMode.noLogin,
    deviceLocalNodeInfo: { peerId: 'peer-t' },
    teachingDevices: [testDevice('a', { ip: '192.168.1.5', deviceCode: '12' })],
  })
  await start(homework, ['a'])
  const send = (action: string, params: object, sender = 'a') =>
    students.emit('notify', { method: `student.classWork.notify${action}ClassWork`, params, sender })
  const ip = '192.168.1.5'
  send('Receive', { resources: [{ fileUid: 'f', fileCid: 'f', fileSize: '9', fileName: 'notes.txt', ip, uid: 'f' }] })
  send('Rename', { resource: { ip, oldName: 'notes.txt', newName: '../../作文.v2.txt' } })
  send('Delete', { resources: [{ ip, fileName: 'plan' }] })
  send('Delete', { resources: [{ ip, fileName: 'plan' }] }, 'stranger')

  const folder = '/homework/一号机房_2027-01-05-0930'
  expect(happened.filter((line) => !line.startsWith('report'))).toEqual([
    `make folder "${folder}"`,
    `download "${folder}/notes_192.168.1.5_12.txt"`,
    `rename "${folder}/notes_192.168.1.5_12.txt" "${folder}/.._.._作文.v2_192.168.1.5_12.txt"`,
    `delete "${folder}/plan_192.168.1.5_12"`,
  ])
  expect(cloud.calls).toEqual([])

  // The end of the class ends it too.
  manager.clear()
  happened.length = 0
  send('Delete', { resources: [{ ip, fileName: 'plan' }] })
  expect(happened).toEqual([])
})

test("every student's homework has a name and a place that each system can write", () => {
  const device = { ip: '10.0.0.5', deviceCode: '12' }
  expect(toFileName('机房:1')).toBe('机房_1')
  expect(savedHomeworkName('50%?.txt', device)).toBe('50%__10.0.0.5_12.txt')
  const long = (end: string) => savedHomeworkName(`${'课'.repeat(90)}${end}.docx`, device)
  expect(long('一稿')).toMatch(/^课+~.{8}_10\.0\.0\.5_12\.docx$/)
  expect(new TextEncoder().encode(long('一稿')).length).toBeLessThanOrEqual(255)
  expect(long('一稿')).not.toBe(long('二稿'))
})

test('homework comes only from devices that were asked, and not without end', async () => {
  const { start, students, happened } = openTestActivities({
    appUserMode: AppUserMode.noLogin,
    deviceLocalNodeInfo: { peerId: 'peer-t' },
  })
  await start(homework, ['a'])
  const GiB = 1024 ** 3
  const handIn = (sender: string, sizes: number[]) => {
    happened.length = 0
    const resources = sizes.map((fileSize, index) => ({ fileCid: `f${index}`, fileName: `${index}.mp4`, fileSize }))
    students.emit('notify', { method: 'student.classWork.notifyReceiveClassWork', params: { resources }, sender })
    return happened.length
  }
  expect(handIn('b', [1])).toBe(0)
  expect(handIn('a', [15 * GiB, 15 * GiB, GiB])).toBe(2)
  expect(handIn('a', [15 * GiB]), 'after it was away').toBe(1)
  expect(handIn('a', Array(1200).fill(1))).toBe(1000)
})

for (const slow of [false, true]) {
  test(`a lesson activity plays ${slow ? 'after 30 s when a device does not load it' : 'once all devices have loaded it'}`, async () => {
    vi.useFakeTimers()
    const { manager, start, classroom, students, store } = openTestActivities()
    classroom.refusing.add('c')
    const load = (sender: string) => students.emit('notify', { method: 'student.classActivity.finishLoaded', sender })
    // Quicker than the answer of the classroom service.
    classroom.meanwhile = () => load('a')
    await start(lesson_activity, undefined, { data: { cwId: 'cw-1', slideIndex: 2 } })
    expect(classroom.calls[0].param).toMatchObject({ uid: 'quest-1', title: '连线' })
    expect(store.get().teachingActivityStates[0].data).toMatchObject({ cwId: 'cw-1', uid: 'quest-1' })
    classroom.takeCalls()

    load('a')
    load('stranger')
    expect(classroom.calls).toEqual([])
    if (slow) vi.advanceTimersByTime(30_000)
    else load('b')
    expect(classroom.takeCalls()).toEqual(['student.classActivity.notifyPlay a b c'])
    vi.advanceTimersByTime(60_000)
    manager.endActivity(lesson_activity)
    expect(classroom.takeCalls()).toEqual(['teacher.classActivity.end a b c'])
  })
}
