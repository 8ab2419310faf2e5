import { without } from 'lodash-es'
import type { TeachingDevice } from '@pages/classroom'
import { baseName } from '@shared/fileNames'
import { isProgram } from '@shared/isProgram'
import { uuid } from '@shared/registry'
import type { StudentMessage } from '@shared/studentMessages'
import type { DeviceEmitter } from './deviceEmitter'
import type { DeviceTools } from './deviceTools'

const groupId = 'student_desktop_snapshot'
/** Then the teacher hears that it hasn't worked. A picture that comes later is saved all the same. */
const answerWithinMs = 15_000

interface SnapshotRequest {
  timer?: ReturnType<typeof setTimeout>
  /** The teacher has heard of its failure. */
  hasFailed?: boolean
}

/** Asks student devices for pictures of their screens. Each request takes one answer, from the device that was asked. */
export function createSnapshotRequests({ ykr }: DeviceTools, emitter: DeviceEmitter) {
  /** By device, the oldest first. */
  const waiting = new Map<string, SnapshotRequest[]>()
  const requestsTo = (teachingDeviceUid: string) => waiting.get(teachingDeviceUid) ?? []
  const forget = (teachingDeviceUid: string, request: SnapshotRequest) =>
    waiting.set(teachingDeviceUid, without(requestsTo(teachingDeviceUid), request))

  function fail(request: SnapshotRequest, teachingDeviceUid: string) {
    clearTimeout(request.timer)
    if (!request.hasFailed) emitter.emit('deviceSnapshotSaveError', { teachingDeviceUid })
    request.hasFailed = true
  }

  return {
    async saveSnapshot({ teachingDeviceUid }: TeachingDevice): Promise<void> {
      const request: SnapshotRequest = {}
      request.timer = setTimeout(() => fail(request, teachingDeviceUid), answerWithinMs)
      waiting.set(teachingDeviceUid, [...requestsTo(teachingDeviceUid), request])
      try {
        await ykr.forwardToStudent('teacher.snapshot.save', [teachingDeviceUid], undefined)
      } catch {
        forget(teachingDeviceUid, request)
        fail(request, teachingDeviceUid)
      }
    },
    hear({ method, params }: StudentMessage, teachingDeviceUid: string) {
      const isSaved = method === 'student.snapshot.save.success'
      if (!isSaved && method !== 'student.snapshot.save.failed') return
      const requests = requestsTo(teachingDeviceUid)
      const request = requests.find(({ hasFailed }) => !hasFailed) ?? requests[0]
      if (!request) return
      forget(teachingDeviceUid, request)
      if (!isSaved || isProgram(params.fileName)) return fail(request, teachingDeviceUid)
      clearTimeout(request.timer)
      emitter.emit('deviceSnapshot', { ...params, teachingDeviceUid })
    },
  }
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
