import dayjs from 'dayjs'
import type { TeachingDevice } from '@pages/classroom'
import type { StoreApi } from '@pages/stores'
import type { CrossTeachingStoreState, ScreenRecordInfo } from '@pages/stores/cross-teaching'
import type { LinkCommands } from '@shared/channels/rpcLink'
import { uuid } from '@shared/registry'

export interface ScreenRecordTools {
  store: Pick<StoreApi<CrossTeachingStoreState>, 'get' | 'set'>
  /** The classroom service, which records. */
  ws: Pick<LinkCommands, 'call' | 'on'>
  /** Makes the folder of the recordings. */
  makeRecordFolder(): Promise<string>
  joinPath(...parts: string[]): string
  /** The recording of a watched student has ended by itself. */
  showStudentFailure(text: string, path: string): void
  /** The same for the teacher's own screen, which no window may cover. */
  showTeacherFailure(text: string): void
  /** Only for a while: the teacher tries again, and it must not stand beside a recording that runs. */
  showStartFailure(text: string): void
}

const stoppedByItself = '录制失败,已自动停止录制。'

/** By the code of the classroom service. */
const failureTexts: Record<number, string> = {
  /** notFoundStreamError */
  3005: stoppedByItself,
  /** recordError */
  3006: stoppedByItself,
  /** fileError */
  3007: '计算机内存不足，已自动停止录制。',
}

/** Records the teacher's broadcast or a watched student to a video file. Every window sees the one recording. */
export function createScreenRecordService(tools: ScreenRecordTools) {
  const { store, ws } = tools
  let isStarting = false
  /** The picture has ended while its recording started. */
  let isOver = false

  function clearRecords() {
    isOver = true
    store.set({ screenRecordInfo: null })
  }

  async function record(start: (path: string) => Promise<unknown>, recorded: Pick<ScreenRecordInfo, 'uid' | 'role'>) {
    if (isStarting) return
    isStarting = true
    isOver = false
    try {
      const fileName = `屏幕录制-${dayjs().format('YYYYMMDDHHmmss')}.ts`
      const path = tools.joinPath(await tools.makeRecordFolder(), fileName)
      await start(path)
      if (!isOver) store.set({ screenRecordInfo: { path, startTime: Date.now(), ...recorded } })
    } catch {
      tools.showStartFailure('录制失败，请重试')
    } finally {
      isStarting = false
    }
  }

  /** A recording that has ended already isn't told to end again. */
  const stop = (method: string, param: object) => void ws.call(method, param).catch(() => {})

  function handleFailure(status: number, show: (text: string, path: string) => void) {
    const path = store.get().screenRecordInfo?.path
    if (!status || !path) return
    clearRecords()
    show(failureTexts[status] ?? '录制失败', path)
  }

  /** The picture that was recorded has ended with the link. */
  function handleDisconnection() {
    const isTeacher = store.get().screenRecordInfo?.role === 'teacher'
    handleFailure(3005, isTeacher ? tools.showTeacherFailure : tools.showStudentFailure)
  }

  return {
    /** Tells the teacher when a recording fails. The main window runs it. */
    init() {
      // One that is still there ended with the last run of the app.
      handleDisconnection()
      ws.on('Close', handleDisconnection)
      ws.on('Message', (message) => {
        if (message?.method === 'student.desktop.previewRecordNotify') {
          handleFailure(message.param.status, tools.showStudentFailure)
        }
        if (message?.method === 'teacher.desktopBroadcast.recordNotify') {
          handleFailure(message.param.status, tools.showTeacherFailure)
        }
      })
    },
    startTeacherScreenRecord: () =>
      record((path) => ws.call('teacher.desktopBroadcast.startRecord', { path }), { uid: uuid(), role: 'teacher' }),
    async stopTeacherScreenRecord() {
      clearRecords()
      stop('teacher.desktopBroadcast.stopRecord', {})
    },
    startStudentScreenRecord: ({ teachingDeviceUid }: TeachingDevice) =>
      record((path) => ws.call('student.desktop.previewStartRecord', { student: { teachingDeviceUid }, path }), {
        uid: teachingDeviceUid,
        role: 'student',
      }),
    async stopStudentScreenRecord() {
      const uid = store.get().screenRecordInfo?.uid
      if (!uid) return
      clearRecords()
      stop('student.desktop.previewStopRecord', { student: { teachingDeviceUid: uid } })
    },
    /** Forgets a recording that has ended with its picture. */
    clearRecords,
  }
}
