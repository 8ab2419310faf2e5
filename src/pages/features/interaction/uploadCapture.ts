import type { AccUploadCommands } from '@shared/channels/transfers'
import { FileTransferStatus } from '@shared/transfer-record'
import type { DesktopCaptureFile } from './desktopCaptureFile'

type Uploads = Pick<AccUploadCommands, 'uploadFiles' | 'onUpdate' | 'listRecords' | 'clearRecords'>

const groupId = 'interaction'

/** Puts the picture where student devices can fetch it, and gives its `fileCid`. */
export function uploadCapture(uploads: Uploads, uid: string, capture: DesktopCaptureFile): Promise<string> {
  return new Promise((resolve, reject) => {
    function end() {
      stopListening()
      uploads.clearRecords(groupId)
    }
    function fail(reason: unknown) {
      end()
      reject(reason)
    }
    const stopListening = uploads.onUpdate(async () => {
      try {
        const record = (await uploads.listRecords(groupId)).find(({ recordUid }) => recordUid === uid)
        if (record?.status === FileTransferStatus.error) fail(new Error(`${capture.filePath} was not uploaded.`))
        if (record?.status !== FileTransferStatus.finish) return
        end()
        resolve(record.files[0].fileCid)
      } catch (error) {
        fail(error)
      }
    })

    const { fileName: name, filePath, fileSize: totalSize } = capture
    const file = { transferUid: uid, filePath, totalSize, name, parentUid: '', storageUid: '' }
    uploads.uploadFiles({ taskUid: uid, groupId, noCloud: true, files: [file] }).catch(fail)
  })
}
