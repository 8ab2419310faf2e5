/*
 * Uploads the copied files as one task and returns their names, cids and sizes for the peers.
 * `begin` starts the task and leaves the result open; `complete` delivers it once as many records
 * have finished as files were sent.
 */
import type { SharedClipboardFile } from '@shared/channels/clipboard'
import type { Logger } from '@shared/logger'
import type { TransferRecord } from '@shared/transfer-record'
import { nanoid } from 'nanoid'
import type { AccUploadService } from '../../transfers'
import { getFileInfoByFilePath } from '../../page-helpers/files'
import { Share, shareGroups } from './Share'

/** Bytes of all files together. */
const most = 1024 ** 3

/** Offers copied files to the peers. Folders are left out. */
export class FileShareSender extends Share<string[], SharedClipboardFile[]> {
  /**
   * How many finished records `complete` waits for.
   */
  private sentCount = 0

  constructor(
    private readonly uploads: AccUploadService,
    logger: Logger,
  ) {
    super(uploads, shareGroups.file, logger)
  }

  /** Sends none when they are too much. */
  protected async begin(paths: string[], handleUid: string): Promise<SharedClipboardFile[] | undefined> {
    const files = await getFileInfoByFilePath(paths)
    const totalSize = files.reduce((sum, { fileSize }) => sum + fileSize, 0)
    // Exactly 1024 ** 3 bytes still pass, one more gives an empty list. That is a success without
    // files, not a failure.
    if (files.length === 0 || totalSize > most) return []
    if (!this.isCurrent(handleUid)) return undefined
    // Set before the upload starts, since records may finish while `uploadFiles` is still awaited.
    this.sentCount = files.length
    await this.uploads.uploadFiles({
      taskUid: handleUid,
      groupId: this.groupId,
      noCloud: true,
      files: files.map(({ filePath, fileSize, fileName }) => ({
        transferUid: nanoid(),
        filePath,
        totalSize: fileSize,
        name: fileName,
        parentUid: '',
        storageUid: '',
      })),
    })
    return undefined
  }

  protected complete(finished: TransferRecord[]) {
    // All files carry the `handleUid` as their task, so another one belongs to an earlier content.
    if (finished.some(({ taskUid }) => taskUid !== this.handleUid)) return this.fail()
    if (finished.length < this.sentCount) return
    this.succeed(
      finished.map(({ name, files, totalSize }) => ({
        fileName: name,
        fileCid: files[0].fileCid,
        fileSize: totalSize,
      })),
    )
    this.clearTransfers()
  }
}
