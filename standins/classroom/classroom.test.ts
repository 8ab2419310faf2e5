import { existsSync, mkdtempSync, readdirSync, readFileSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { afterEach, beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { connectRpc, type RunningStandIn, startStandIn, startStandInProcess } from '../testing'
import { createClassroom } from './classroom'

let service: RunningStandIn
let teacher: Awaited<ReturnType<typeof connectRpc>>

beforeEach(async () => {
  service = await startStandIn(createClassroom())
  teacher = await connectRpc(`${service.url}/signal`)
})
afterEach(() => service.close())

const ref = (teachingDeviceUid: string) => ({ teachingDeviceUid })
const thumbnail = { width: 256, height: 144, fps: 20 }

async function joinClass(...uids: string[]) {
  await teacher.call('teacher.device.addStudent', { students: uids.map(ref) })
  const pushes = uids.map((uid) =>
    teacher.pushed('teacher.device.addStudentNotify', (param) => param.teachingDeviceUid === uid),
  )
  return (await Promise.all(pushes)).map((push) => push.param.status)
}

function readFrame(name: string) {
  const bytes = readFileSync(join('/dev/shm', name))
  const [frame, width, height, yRow, uRow, vRow, size] = new Uint32Array(bytes.buffer, bytes.byteOffset, 7)
  return { frame, width, height, rows: [yRow, uRow, vRow], size, planes: bytes.subarray(28) }
}

test('devices join the class, each with its own outcome', async () => {
  await service.set({ devices: { 'dev-02': { status: 1 }, 'dev-03': { status: 2003 } } })
  expect(await joinClass('dev-01', 'dev-02', 'dev-03', 'unknown')).toEqual([0, 1, 2003, 1])
})

test('a watched screen is a moving I420 picture that ends with its source', async () => {
  await joinClass('dev-01', 'dev-02')
  const { students } = await teacher.call('student.desktop.monitor', {
    students: [ref('dev-01'), ref('dev-02'), ref('dev-03')],
    screenConfig: thumbnail,
  })
  expect(students.map((student: any) => student.status)).toEqual([0, 0, 1])

  const [first, second] = students.map((student: any) => student.videoShm?.sharedMemoryName)
  const before = readFrame(first)
  expect(before).toMatchObject({ width: 256, height: 144, rows: [256, 128, 128], size: 55296 })
  expect(before.planes).toHaveLength(before.size)
  await expect.poll(() => readFrame(first).frame).toBeGreaterThan(before.frame)
  await expect.poll(() => readFrame(first).planes.equals(before.planes)).toBe(false)
  // The pointer has no colour, so these differ only by what the students work on.
  const colours = (name: string) => readFrame(name).planes.subarray(256 * 144)
  await expect.poll(() => colours(second).equals(colours(first))).toBe(false)

  await teacher.call('classroom.management.finishTeaching')
  expect(readdirSync('/dev/shm').filter((name) => name.includes(`-${service.port}-`))).toEqual([])
})

test('a device that goes offline says so, loses its picture, and joins again when it is back', async () => {
  await joinClass('dev-03')
  const { videoShm } = await teacher.call('student.desktop.preview', {
    student: ref('dev-03'),
    screenConfig: { width: 1920, height: 1080, fps: 30 },
  })
  await service.set({ devices: { 'dev-03': { power: 'off' } } })
  const offline = await teacher.pushed('classroom.management.notifyStudentStatus')
  expect(offline.param.students).toMatchObject([{ teachingDeviceUid: 'dev-03', status: 1 }])
  expect(existsSync(join('/dev/shm', videoShm.sharedMemoryName))).toBe(false)
  const back = joinClass('dev-03')
  await service.set({ devices: { 'dev-03': { power: 'on' } } })
  expect(await back).toEqual([0])
})

test('links are lost now and then, and a computer that is off is searched for before it counts as such', async () => {
  await service.close()
  vi.useFakeTimers({ toFake: ['setTimeout'] })
  onTestFinished(() => void vi.useRealTimers())
  service = await startStandIn(createClassroom())
  teacher = await connectRpc(`${service.url}/signal`)
  await teacher.call('teacher.device.addStudent', { students: ['dev-01', 'dev-13'].map(ref) })
  const outcome = async (method: string) => {
    const { param } = await teacher.pushed(method)
    return (param.students ?? [param]).map(({ teachingDeviceUid, status }: any) => [teachingDeviceUid, status])
  }
  vi.advanceTimersByTime(19_000)
  expect(await outcome('teacher.device.addStudentNotify')).toEqual([['dev-01', 0]])
  vi.advanceTimersByTime(1000)
  expect(await outcome('teacher.device.addStudentNotify')).toEqual([['dev-13', 1]])

  vi.advanceTimersByTime(180_000)
  expect(await outcome('classroom.management.notifyStudentStatus')).toEqual([['dev-01', 1]])
  expect(await outcome('classroom.management.notifyStudentStatus'), 'found again by the service').toEqual([
    ['dev-01', 0],
  ])
})

test('a device keeps the name under which it joined', async () => {
  const networkCard = '02:00:00:00:00:0B'
  expect(await joinClass(networkCard)).toEqual([0])
  await service.set({ devices: { 'dev-01': { version: '2.0' } } })
  const { param } = await teacher.pushed('classroom.management.notifyStudentStatus')
  expect(param.students).toEqual([{ teachingDeviceUid: networkCard, status: 0, appInfo: { version: '2.0' } }])
})

test('a lost link keeps the class', async () => {
  await joinClass('dev-01')
  await service.set({ answers: { 'device.info': { drop: true } } })
  const closed = new Promise((resolve) => teacher.socket.once('close', resolve))
  void teacher.ask('device.info')
  await closed
  teacher = await connectRpc(`${service.url}/signal`)
  const { students } = await teacher.call('student.desktop.monitor', {
    students: [ref('dev-01')],
    screenConfig: thumbnail,
  })
  expect(students[0].status).toBe(0)
})

test('student apps answer forwarded messages as the sending device', async () => {
  await joinClass('dev-01', 'dev-02')
  const { students } = await teacher.call('generic.forward.teacherRequest', {
    students: [ref('dev-02'), ref('dev-05')],
    data: { method: 'teacher.snapshot.save', params: null },
  })
  expect(students.map((student: any) => student.status)).toEqual([0, 1])
  const { param } = await teacher.pushed('generic.forward.studentRequest.notify')
  expect(param).toMatchObject({
    student: { teachingDeviceUid: 'dev-02' },
    data: { method: 'student.snapshot.save.success', params: { fileCid: 'peer.snapshot.1' } },
  })
})

test('students raise their hands while the settings let them', async () => {
  await joinClass('dev-01', 'dev-02')
  const allow = (uid: string, enable: boolean) => {
    const params = { handsUp: { configType: 'handsUp', data: { enable } } }
    const data = { method: 'student.config.normal', params }
    return teacher.call('generic.forward.teacherRequest', { students: [ref(uid)], data })
  }
  await allow('dev-01', true)
  await allow('dev-01', false)
  await allow('dev-01', true)
  const hand = () => teacher.pushed('generic.forward.studentRequest.notify')
  expect((await hand()).param.data).toEqual({
    method: 'student.handsUp.request',
    params: { teachingDeviceUid: 'dev-01' },
  })
})

test('students greet when a discussion starts, and answer the teacher in their own groups', async () => {
  await joinClass('dev-01', 'dev-02')
  const groups = [{ groupUid: 'total_group', name: '全员讨论' }]
  const tell = (method: string, params: object) =>
    teacher.call('generic.forward.teacherRequest', {
      students: [ref('dev-01'), ref('dev-02')],
      data: { method, params },
    })
  const written = async (from: string) => {
    const { param } = await teacher.pushed(
      'generic.forward.studentRequest.notify',
      ({ student }) => student.teachingDeviceUid === from,
    )
    return param.data.params.message
  }
  await tell('teacher.discussion.start', { groups })
  expect(await written('dev-01')).toMatchObject({ receiver: { uid: 'total_group' }, sender: { uid: 'dev-01' } })
  await tell('teacher.discussion.sendMessage', { message: { sender: { role: '2' }, receiver: { uid: 'total_group' } } })
  expect(await written('dev-02')).toMatchObject({ receiver: { uid: 'total_group' }, sender: { uid: 'dev-02' } })
})

test('the cloud link reports itself and carries commands with ids to repeat', async () => {
  await teacher.call('app.startIoT', {})
  expect((await teacher.pushed('iot.state')).param.iot).toMatchObject({ deviceId: 'cli-t', state: true })
  const ids = await service.post('/control/iot', { method: 'thing.service.applyTeaching', params: { applyUid: 'a1' } })
  const pull = await teacher.pushed('iot.forward.downCall')
  expect(pull).toMatchObject({ ...ids, param: { method: 'thing.service.applyTeaching', params: { applyUid: 'a1' } } })
})

test('an update that is offered downloads to exactly 100 percent', async () => {
  await service.set({ update: { action: 'update', targetVersion: '2.0' } })
  expect(await teacher.call('update.checkUpdate')).toMatchObject({ action: 'update', targetVersion: '2.0' })
  await teacher.call('update.startDownload')
  await teacher.pushed('update.progress.push', ({ stage, progress }) => stage === 'download' && progress === 100)
})

test('the running program announces its port and leaves neither that nor frames behind', async () => {
  const discoveryFolder = mkdtempSync(join(tmpdir(), 'discovery-'))
  const announcement = join(discoveryFolder, 'Quendal.json')
  const start = () => startStandInProcess('classroom', { env: { DISCOVERY_FOLDER: discoveryFolder } })
  const framesOf = (port: number) => readdirSync('/dev/shm').filter((name) => name.startsWith(`mon-${port}-`))
  try {
    const child = await start()
    const { port } = JSON.parse(readFileSync(announcement, 'utf8'))
    expect(port).toBe(child.port)
    teacher = await connectRpc(`ws://127.0.0.1:${port}/signal`)
    await joinClass('dev-01')
    await teacher.call('student.desktop.monitor', { students: [ref('dev-01')], screenConfig: thumbnail })
    expect(framesOf(port)).not.toEqual([])
    await child.kill('SIGKILL')

    const next = await start()
    await expect.poll(() => framesOf(port)).toEqual([])
    await next.kill('SIGTERM')
    expect(existsSync(announcement)).toBe(false)
  } finally {
    rmSync(discoveryFolder, { recursive: true })
  }
})

test('updates that were switched off stay off at the next start', async () => {
  const folder = mkdtempSync(join(tmpdir(), 'classroom-'))
  onTestFinished(() => rmSync(folder, { recursive: true }))
  async function run(method: string, param?: object) {
    const again = await startStandIn(createClassroom({ folder }))
    const client = await connectRpc(`${again.url}/signal`)
    const answer = await client.call(method, param)
    await again.close()
    return answer
  }
  await run('update.setAutoUpdate', { open: false })
  expect(await run('update.getAutoUpdate')).toEqual({ open: false })
})
