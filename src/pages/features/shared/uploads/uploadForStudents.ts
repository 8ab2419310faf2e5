import type { AccUploadCommands } from '@shared/channels/transfers'
import type { FileInfo } from '@shared/exposed'
import { FileTransferStatus } from '@shared/transfer-record'

type Uploads = Pick<AccUploadCommands, 'uploadFiles' | 'onUpdate' | 'listRecords' | 'clearRecords'>

const failed: FileTransferStatus[] = [FileTransferStatus.error, FileTransferStatus.cacheError]

/** Pictures of some megabytes; a driver that moves them reports several times a second. */
const longestSilenceMs = 30_000

/**
 * Puts a file where student devices can fetch it, without the cloud, and gives its `fileCid`. The records of the group
 * are gone afterwards, so one file of a group goes at a time.
 */
export function uploadForStudents(uploads: Uploads, groupId: string, uid: string, file: FileInfo): Promise<string> {
  return new Promise((resolve, reject) => {
    let patience: ReturnType<typeof setTimeout>
    function waitOn() {
      clearTimeout(patience)
      patience = setTimeout(
        () => fail(new Error(`Nothing is heard of the upload of ${file.filePath}.`)),
        longestSilenceMs,
      )
    }
    function end() {
      clearTimeout(patience)
      stopListening()
      uploads.clearRecords(groupId)
    }
    function fail(reason: unknown) {
      end()
      reject(reason)
    }
    const stopListening = uploads.onUpdate(async () => {
      waitOn()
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

    waitOn()
    const { fileName: name, filePath, fileSize: totalSize } = file
    const files = [{ transferUid: uid, filePath, totalSize, name, parentUid: '', storageUid: '' }]
    uploads.uploadFiles({ taskUid: uid, groupId, noCloud: true, files }).catch(fail)
  })
}
