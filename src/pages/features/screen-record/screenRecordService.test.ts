import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { TeachingDevice } from '@pages/classroom'
import { bindStore, MemoryStorage } from '@pages/stores'
import type { CrossTeachingStoreState } from '@pages/stores/cross-teaching'
import { TestLink } from '@pages/stores/global/testing/openTestStore'
import { createScreenRecordService } from './createScreenRecordService'

const device = { teachingDeviceUid: 'dev-1' } as TeachingDevice

function openRecording() {
  const ws = new TestLink()
  const store = bindStore<CrossTeachingStoreState>(new MemoryStorage(), () => ({}) as CrossTeachingStoreState)
  const failures: string[] = []
  const service = createScreenRecordService({
    store,
    ws,
    makeRecordFolder: async () => '/docs/录制',
    joinPath: (...parts) => parts.join('/'),
    showStudentFailure: (text, path) => failures.push(`${text} ${path}`),
    showTeacherFailure: (text) => failures.push(text),
    showStartFailure: (text) => failures.push(text),
  })
  service.init()
  return { ...service, ws, failures, held: () => store.get().screenRecordInfo }
}

beforeEach(() => void vi.useFakeTimers({ now: new Date(2027, 0, 4, 9, 3, 7) }))
afterEach(() => vi.useRealTimers())
const path = '/docs/录制/屏幕录制-20270104090307.ts'

test('a student is recorded until the teacher stops it', async () => {
  const { startStudentScreenRecord, stopStudentScreenRecord, held, ws } = openRecording()
  await startStudentScreenRecord(device)
  expect(held()).toMatchObject({ path, uid: 'dev-1', role: 'student' })
  await stopStudentScreenRecord()
  expect(held()).toBeNull()
  expect(ws.calls).toEqual([
    { method: 'student.desktop.previewStartRecord', param: { student: { teachingDeviceUid: 'dev-1' }, path } },
    { method: 'student.desktop.previewStopRecord', param: { student: { teachingDeviceUid: 'dev-1' } } },
  ])
})

test('a recording that the classroom service refuses has not begun', async () => {
  const { startTeacherScreenRecord, held, ws } = openRecording()
  ws.answers['teacher.desktopBroadcast.startRecord'] = new Error('busy')
  await startTeacherScreenRecord()
  expect(held()).toBeUndefined()
})

for (const [status, text] of [
  [3005, '录制失败,已自动停止录制。'],
  [3007, '计算机内存不足，已自动停止录制。'],
  [42, '录制失败'],
] as const) {
  test(`failure ${status} of a recording is told once: ${text}`, async () => {
    const { startTeacherScreenRecord, startStudentScreenRecord, held, ws, failures } = openRecording()
    const report = (method: string, code: number) => ws.emit('Message', { method, param: { status: code } })
    await startTeacherScreenRecord()
    report('teacher.desktopBroadcast.recordNotify', 0)
    expect(held()).toMatchObject({ path, role: 'teacher' })
    report('teacher.desktopBroadcast.recordNotify', status)
    report('teacher.desktopBroadcast.recordNotify', status)
    await startStudentScreenRecord(device)
    report('student.desktop.previewRecordNotify', status)
    expect([failures, held()]).toEqual([[text, `${text} ${path}`], null])
  })
}

test('a recording ends with the classroom service, and the teacher hears of it once', async () => {
  const { startTeacherScreenRecord, held, ws, failures } = openRecording()
  await startTeacherScreenRecord()
  ws.emit('Close')
  ws.emit('Close')
  expect([failures, held()]).toEqual([['录制失败,已自动停止录制。'], null])
})

test('a recording that was running when the app ended is over at its next start', async () => {
  const { init, startTeacherScreenRecord, held, failures } = openRecording()
  await startTeacherScreenRecord()
  init()
  expect([failures, held()]).toEqual([['录制失败,已自动停止录制。'], null])
})

test('a recording whose picture ends while it starts has not begun', async () => {
  const { startStudentScreenRecord, clearRecords, held } = openRecording()
  const started = startStudentScreenRecord(device)
  clearRecords()
  await started
  expect(held()).toBeNull()
})

test('a double click starts one recording', async () => {
  const { startTeacherScreenRecord, ws } = openRecording()
  await Promise.all([startTeacherScreenRecord(), startTeacherScreenRecord()])
  expect(ws.calls).toHaveLength(1)
})
