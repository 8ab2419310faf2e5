/*
 * Uploads one wallpaper at a time and turns the updates of the upload service into the answer of a
 * promise. `upload` keeps both ends of the promise in `waiting`; each update looks through the
 * finished records of the group, and `settle` answers once one has the waiting `taskUid`. `init`
 * has to run first, or no update is heard.
 */
import { uuid } from '@shared/registry'
import type { AccUploadCommands } from '@shared/channels/transfers'

export interface UploadedFile {
  fileCid: string
  fileName: string
}

interface Waiting {
  taskUid: string
  resolve: (file: UploadedFile) => void
  reject: (reason: unknown) => void
}

const groupId = 'desktop_wallpaper'

/** Puts a picture where student devices can fetch it as their wallpaper. One at a time. */
export function createWallpaperUploader(
  uploads: Pick<AccUploadCommands, 'uploadFiles' | 'onUpdate' | 'listFinishRecords' | 'clearRecords'>,
  baseName: (path: string) => string,
) {
  let waiting: Waiting | undefined
  let stopListening = () => {}

  /** The answer, if somebody still waits for it. */
  function settle(settleWith: (upload: Waiting) => void) {
    const upload = waiting
    if (!upload) return
    // Emptied before the answer goes out: a second lookup under way then finds nobody waiting, and
    // the caller can start the next upload at once.
    waiting = undefined
    uploads.clearRecords(groupId)
    settleWith(upload)
  }

  async function findUploaded() {
    try {
      const records = await uploads.listFinishRecords(groupId)
      const file = records.find(({ taskUid }) => taskUid === waiting?.taskUid)?.files[0]
      if (file) settle(({ resolve }) => resolve({ fileCid: file.fileCid, fileName: file.fileName }))
    } catch {
      settle(({ reject }) => reject(new Error('')))
    }
  }

  return {
    init: () => void (stopListening = uploads.onUpdate(() => void findUploaded())),
    upload(filePath: string): Promise<UploadedFile> {
      // Thrown at once and not as a rejection, since `upload` is no async function.
      if (waiting) throw new Error('invalid task')
      const taskUid = uuid()
      const file = { transferUid: taskUid, filePath, totalSize: 0, name: baseName(filePath) }
      return new Promise((resolve, reject) => {
        // Set before `uploadFiles` runs, so that even an immediate update finds its uid.
        waiting = { taskUid, resolve, reject }
        uploads
          .uploadFiles({ taskUid, groupId, noCloud: true, files: [{ ...file, parentUid: '', storageUid: '' }] })
          .catch((error: unknown) => settle(() => reject(error)))
      })
    },
    destroy() {
      stopListening()
      waiting = undefined
      uploads.clearRecords(groupId)
    },
  }
}
