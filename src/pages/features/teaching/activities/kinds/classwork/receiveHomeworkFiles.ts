import type { StudentMessage } from '@shared/channels/ykr'
import type { ActivityTools } from '../../activityTools'
import { savedHomeworkName } from './savedHomeworkName'

interface HandedInFile {
  fileUid: string
  fileCid: string
  fileName: string
  /** Bytes; some student apps send them as text. */
  fileSize: number | string
  uid: string
  ip: string
}

/** Keeps a local folder like the students' own folders for homework. */
export function receiveHomeworkFiles(
  { store, accDownload, paths, logger }: Pick<ActivityTools, 'store' | 'accDownload' | 'paths' | 'logger'>,
  dirPath: string,
  { method, params }: StudentMessage,
  sender: { teachingDeviceUid: string },
) {
  const { teachingDevices } = store.get()
  const device = teachingDevices.find(({ teachingDeviceUid }) => teachingDeviceUid === sender.teachingDeviceUid)
  if (!device) return
  const toName = (fileName: string) => savedHomeworkName(fileName, device)
  const toPath = (fileName: string) => paths().join(dirPath, toName(fileName))

  if (method === 'student.classWork.notifyReceiveClassWork') {
    for (const { fileUid, fileCid, fileName, fileSize, uid } of (params?.resources ?? []) as HandedInFile[]) {
      const file = {
        taskUid: fileUid,
        transferUid: uid,
        fileCid,
        name: toName(fileName),
        totalSize: Number(fileSize),
        filePath: [dirPath],
        fileUrl: '',
        uid,
      }
      accDownload.downloadFile(file, true).catch((error: unknown) => logger.error('[homework]', fileCid, error))
    }
  } else if (method === 'student.classWork.notifyDeleteClassWork') {
    for (const { ip, fileName } of (params?.resources ?? []) as Partial<HandedInFile>[]) {
      if (ip && fileName) paths().deletePath(toPath(fileName))
    }
  } else if (method === 'student.classWork.notifyRenameClassWork') {
    const { ip, oldName, newName } = params?.resource ?? {}
    if (ip && oldName && newName) paths().renamePath(toPath(oldName), toPath(newName))
  }
}
