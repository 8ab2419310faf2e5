import { expect, onTestFinished, test, vi } from 'vitest'
import { MonitorStatus, type TeachingDevice, TeachingActivityType } from '@pages/classroom'
import { openTestStore } from './testing/openTestStore'

const device = (teachingDeviceUid: string) => ({ teachingDeviceUid, uid: `s-${teachingDeviceUid}` }) as TeachingDevice
const [one, two] = [device('dev-1'), device('dev-2')]

function openSlots(...devices: TeachingDevice[]) {
  const world = openTestStore({ teachingDevices: [two, one] })
  const { store, ws } = world
  ws.answers['student.desktop.preview'] = { status: 0, videoShm: { sharedMemoryName: 'pre' } }
  store.get().batchShowStudentPreviewScreen(devices)
  const requests = () => ws.calls.filter(({ method }) => method.endsWith('.preview')).map(({ param }) => param as any)
  return { ...world, requests, slots: () => store.get().thumbnailScreens }
}

for (const [name, devices, highQuality] of [
  ['one student is watched in high quality', [one], true],
  ['several students are watched at once', [one, two], false],
] as const) {
  test(name, async () => {
    const { store, requests, slots } = openSlots(...devices)
    await expect.poll(() => slots().filter(({ videoShm }) => videoShm)).toHaveLength(devices.length)
    expect(requests().map((request) => request.highQuality)).toEqual(devices.map(() => highQuality))
    expect(requests()[0]).toMatchObject({
      student: { teachingDeviceUid: 'dev-1' },
      screenConfig: { width: 1920, height: 1080, enable: true },
      videoStatReport: false,
      broadcastConfig: { audioMute: true },
      audioConfig: { enableMic: true, enableSpeaker: true },
    })
    expect(slots()[0].videoShm?.screenConfig).toMatchObject({ width: 1920, fps: 30 })
    expect(store.get().getThumbnailStudents()).toEqual([two, one].filter((watched) => [...devices].includes(watched)))
  })
}

test('a device that comes back starts its own stream only, and says so when it has none', async () => {
  const { store, ws, requests, slots } = openSlots(one, two)
  await expect.poll(() => slots()[1].videoShm).toBeTruthy()
  const other = slots()[0]
  store.set({
    teachingActivityStates: [
      {
        type: TeachingActivityType.student_broadcast,
        status: 4,
        memberList: [{ teachingDeviceUid: 'dev-2', uid: '', isUp: true }],
      },
    ],
  })
  ws.answers['student.desktop.preview'] = new Error('offline')
  await store.get().batchStartThumbnailScreenDeviceMonitor(true, ['dev-2'])
  expect(requests().at(-1)).toMatchObject({
    student: { teachingDeviceUid: 'dev-2' },
    videoStatReport: true,
    broadcastConfig: { audioMute: false },
    audioConfig: { enableMic: true, enableSpeaker: false },
  })
  expect(slots()).toMatchObject([other, { videoShm: null, student: { monitorStatus: MonitorStatus.pending } }])
})

test('a refused stream is asked for again while somebody watches', async () => {
  vi.useFakeTimers()
  const { store, ws, requests, slots } = openSlots(one)
  ws.answers['student.desktop.preview'] = new Error('busy')
  await store.get().batchStartThumbnailScreenDeviceMonitor(false)
  await vi.advanceTimersByTimeAsync(6000)
  expect(requests()).toHaveLength(3)
  ws.answers['student.desktop.preview'] = { status: 0, videoShm: { sharedMemoryName: 'pre' } }
  await vi.advanceTimersByTimeAsync(60_000)
  expect([requests().length, slots()[0].videoShm?.sharedMemoryName]).toEqual([4, 'pre'])

  ws.answers['student.desktop.preview'] = new Error('busy')
  await store.get().batchStartThumbnailScreenDeviceMonitor(false)
  store.get().closeThumbnail()
  await vi.advanceTimersByTimeAsync(60_000)
  expect(requests()).toHaveLength(5)
  vi.useRealTimers()
})

test('after a refused voice call, who watches the student is not heard', async () => {
  vi.useFakeTimers()
  onTestFinished(() => void vi.useRealTimers())
  const { store, ws, requests } = openSlots()
  ws.answers['student.desktop.preview'] = new Error('busy')
  for (const isVoiceCall of [true, false]) {
    store.get().batchShowStudentPreviewScreen([one], isVoiceCall)
    await vi.advanceTimersByTimeAsync(1000)
    if (isVoiceCall) store.get().closeThumbnail()
  }
  await vi.advanceTimersByTimeAsync(10_000)
  expect(requests().map(({ broadcastConfig }) => broadcastConfig.audioMute)).toEqual([false, true, true, true])
})

test('closed slots end their streams and stay empty, and nobody else starts', async () => {
  const { store, ws, requests, slots } = openSlots(one, two)
  expect(store.get().closeThumbnail()).toBe(true)
  await new Promise((resolve) => setImmediate(resolve))
  expect([slots(), requests()]).toMatchObject([[], [{ student: { teachingDeviceUid: 'dev-1' } }]])
  const closed = ws.calls.filter(({ method }) => method === 'student.desktop.previewClose')
  expect(closed.map(({ param }: any) => param.student.teachingDeviceUid)).toEqual(['dev-1', 'dev-2'])
})
