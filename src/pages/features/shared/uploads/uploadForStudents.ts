import type { AccUploadCommands } from '@shared/channels/transfers'
import type { FileInfo } from '@shared/exposed'
import { FileTransferStatus } from '@shared/transfer-record'

type Uploads = Pick<AccUploadCommands, 'uploadFiles' | 'onUpdate' | 'listRecords' | 'clearRecords'>

const failed: FileTransferStatus[] = [FileTransferStatus.error, FileTransferStatus.cacheError]

/**
 * Puts a file where student devices can fetch it, without the cloud, and gives its `fileCid`. The records of the group
 * are gone afterwards, so one file of a group goes at a time.
 */
export function uploadForStudents(uploads: Uploads, groupId: string, uid: string, file: FileInfo): Promise<string> {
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
        if (record && failed.includes(record.status)) fail(new Error(`${file.filePath} was not uploaded.`))
        if (record?.status !== FileTransferStatus.finish) return
        end()
        resolve(record.files[0].fileCid)
      } catch (error) {
        fail(error)
      }
    })

    const { fileName: name, filePath, fileSize: totalSize } = file
    const files = [{ transferUid: uid, filePath, totalSize, name, parentUid: '', storageUid: '' }]
    uploads.uploadFiles({ taskUid: uid, groupId, noCloud: true, files }).catch(fail)
  })
}
