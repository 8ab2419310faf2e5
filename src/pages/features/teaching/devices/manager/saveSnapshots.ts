import type { TeachingDevice } from '@pages/classroom'
import { baseName } from '@shared/fileNames'
import { uuid } from '@shared/registry'
import type { DeviceEmitter } from './deviceEmitter'
import type { DeviceTools } from './deviceTools'

const groupId = 'student_desktop_snapshot'
const answerWithinMs = 15_000

export const createSnapshotCommand = ({ ykr }: DeviceTools, emitter: DeviceEmitter) =>
  async function saveSnapshot({ teachingDeviceUid }: TeachingDevice): Promise<void> {
    const stopWaiting = expectAnswer(emitter, teachingDeviceUid)
    try {
      await ykr.forwardToStudent('teacher.snapshot.save', [teachingDeviceUid], undefined)
    } catch {
      stopWaiting()
      emitter.emit('deviceSnapshotSaveError', null)
    }
  }

/** A device that says nothing in time has failed. */
function expectAnswer(emitter: DeviceEmitter, teachingDeviceUid: string): () => void {
  function end() {
    clearTimeout(timer)
    stopListening.forEach((stop) => stop())
  }
  function hear(answer: { teachingDeviceUid: string } | null) {
    if (answer?.teachingDeviceUid === teachingDeviceUid) end()
  }
  const stopListening = [emitter.listen('deviceSnapshot', hear), emitter.listen('deviceSnapshotSaveError', hear)]
  const timer = setTimeout(() => emitter.emit('deviceSnapshotSaveError', { teachingDeviceUid }), answerWithinMs)
  return end
}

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
