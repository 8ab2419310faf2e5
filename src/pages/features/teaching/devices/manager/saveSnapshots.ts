import type { TeachingDevice } from '@pages/classroom'
import { baseName } from '@shared/fileNames'
import { uuid } from '@shared/registry'
import type { StudentMessage } from '@shared/studentMessages'
import type { DeviceEmitter } from './deviceEmitter'
import type { DeviceTools } from './deviceTools'

const groupId = 'student_desktop_snapshot'
const answerWithinMs = 15_000

/** Asks student devices for pictures of their screens. Each request takes one answer, from the device that was asked. */
export function createSnapshotRequests({ ykr }: DeviceTools, emitter: DeviceEmitter) {
  /** One timer for each request that waits, by device. A device that says nothing in time has failed. */
  const waiting = new Map<string, ReturnType<typeof setTimeout>[]>()

  const fail = (teachingDeviceUid: string) => emitter.emit('deviceSnapshotSaveError', { teachingDeviceUid })

  /** false: the device wasn't asked, or has answered. */
  function takeRequest(teachingDeviceUid: string): boolean {
    const timer = waiting.get(teachingDeviceUid)?.shift()
    clearTimeout(timer)
    return timer !== undefined
  }

  return {
    async saveSnapshot({ teachingDeviceUid }: TeachingDevice): Promise<void> {
      const timer = setTimeout(() => takeRequest(teachingDeviceUid) && fail(teachingDeviceUid), answerWithinMs)
      waiting.set(teachingDeviceUid, [...(waiting.get(teachingDeviceUid) ?? []), timer])
      try {
        await ykr.forwardToStudent('teacher.snapshot.save', [teachingDeviceUid], undefined)
      } catch {
        if (takeRequest(teachingDeviceUid)) fail(teachingDeviceUid)
      }
    },
    hear({ method, params }: StudentMessage, teachingDeviceUid: string) {
      const isSaved = method === 'student.snapshot.save.success'
      if (!isSaved && method !== 'student.snapshot.save.failed') return
      if (!takeRequest(teachingDeviceUid)) return
      if (isSaved && isPicture(params.fileName)) emitter.emit('deviceSnapshot', { ...params, teachingDeviceUid })
      else fail(teachingDeviceUid)
    },
  }
}

const isPicture = (fileName: string) => /\.(png|jpe?g|bmp|gif|webp)$/i.test(fileName)

/** The name comes from a student's device and must not lead out of the folder. */
const safeFileName = (fileName: string) => baseName('\\', fileName).replaceAll('..', '')

/** Fetches the pictures that students have taken of their screens into the teacher's documents. */
export function saveSnapshots(tools: DeviceTools, emitter: DeviceEmitter): () => void {
  const { accDownload, fileOpen, showMessage, ask } = tools
  let isAsking = false

  async function download({ fileCid, fileName }: { fileCid: string; fileName: string }) {
    const uid = uuid()
    await accDownload.downloadFile({
      taskUid: uid,
      uid,
      transferUid: uid,
      fileCid,
      filePath: [await fileOpen.getPath('documents'), '截图'],
      totalSize: 0,
      groupId,
      name: `截图-${safeFileName(fileName)}`,
      fileUrl: '',
    })
  }

  async function tellOfSaved() {
    const [saved] = await accDownload.listFinishRecords(groupId)
    if (!saved) return
    accDownload.clearRecords(groupId)
    if (isAsking) return
    isAsking = true
    const wantsToSee = await ask({ title: '照片已保存成功', okText: '查 看' })
    isAsking = false
    if (wantsToSee && saved.path) void fileOpen.openLocation(saved.path)
  }

  const stopListening = [
    accDownload.onUpdate(() => void tellOfSaved().catch(() => {})), // Asked again at the next change.
    emitter.listen(
      'deviceSnapshot',
      (snapshot) => void download(snapshot).catch(() => emitter.emit('deviceSnapshotSaveError', null)),
    ),
    emitter.listen('deviceSnapshotSaveError', () => showMessage({ msg: '保存快照失败', type: 'error' })),
  ]
  return () => stopListening.forEach((stop) => stop())
}
