/*
 * Downloads a list of files into a folder made for that list and then writes their paths to the
 * clipboard. `begin` requests one download per file; the base class calls `complete` as records
 * finish, and once all are there a short timer leads to `writeFiles`, which settles the result.
 * The `handleUid` is checked after waits, so a replaced or cancelled list doesn't reach the
 * clipboard.
 */
import type { SharedClipboardFile } from '@shared/channels/clipboard'
import { baseName, normalizeFileNames } from '@shared/fileNames'
import type { Logger } from '@shared/logger'
import type { TransferRecord } from '@shared/transfer-record'
import { nanoid } from 'nanoid'
import { existsSync } from 'node:fs'
import { mkdir } from 'node:fs/promises'
import { join } from 'node:path'
import { deleteDir } from '../../files'
import type { AccDownloadService } from '../../transfers'
import { Share, shareGroups } from './Share'

/** Fetches a peer's files and puts them on the clipboard. */
export class FileShareReceiver extends Share<SharedClipboardFile[], true> {
  /** In the order in which the peer has copied the files. */
  private requested: string[] = []
  /**
   * At most one write is pending.
   */
  private writeTimer?: NodeJS.Timeout

  constructor(
    private readonly downloads: AccDownloadService,
    private readonly folder: string,
    private readonly putOnClipboard: (paths: string[]) => Promise<void>,
    private readonly log: Logger,
  ) {
    super(downloads, shareGroups.file, log)
  }

  /**
   * Cancelling comes first: a write that is still waiting for its timer then finds its content
   * outdated and doesn't offer deleted files.
   */
  override destroy() {
    super.destroy()
    deleteDir(this.folder)
  }

  protected async begin(files: SharedClipboardFile[], handleUid: string): Promise<true | undefined> {
    if (files.length === 0) return true
    // Filled for the whole list before the first download, because `complete` takes its length as
    // the goal: with three files, one that finishes early gives 1 < 3 and waits.
    this.requested = files.map(() => nanoid())
    // What was received before stays as it is, and keeps no name from these files.
    const folder = join(this.folder, handleUid)
    await mkdir(folder, { recursive: true })
    // The peer may run another system, and may send two files of one name from two folders.
    const names = normalizeFileNames(
      [],
      files.map(({ fileName }) => baseName('\\', fileName)),
    )
    for (const [index, { fileCid, fileSize }] of files.entries()) {
      // A cancel may come between two downloads; the remaining ones aren't requested then.
      if (!this.isCurrent(handleUid)) return undefined
      const transferUid = this.requested[index]
      await this.downloads.downloadFile({
        taskUid: transferUid,
        transferUid,
        uid: handleUid,
        fileCid,
        filePath: [folder],
        name: names[index],
        totalSize: fileSize,
        fileUrl: '',
        groupId: this.groupId,
      })
    }
    return undefined
  }

  protected complete(finished: TransferRecord[]) {
    const handleUid = this.handleUid
    // A record of another content means that the group is mixed up, so the whole list fails.
    if (finished.some(({ uid }) => uid !== handleUid)) return this.fail()
    if (finished.length < this.requested.length) return
    this.log.info('clipboardHelper', 'finish file receiver')
    this.clearTransfers()
    const places = new Map(finished.map(({ recordUid, path }) => [recordUid, path!]))
    // Restores the peer's order, whatever order the records come in.
    const paths = this.requested.map((uid) => places.get(uid)!)
    // Waits 50 ms when all files are visible on disk, and 1000 ms when at least one isn't yet.
    const delayMs = paths.every((path) => existsSync(path)) ? 50 : 1000
    this.log.info('clipboardHelper', 'timeout writeFiles to clipboard', delayMs)
    clearTimeout(this.writeTimer)
    this.writeTimer = setTimeout(() => void this.writeFiles(paths, handleUid), delayMs)
  }

  private async writeFiles(paths: string[], handleUid: string) {
    if (!this.isCurrent(handleUid)) return this.log.info('clipboardHelper', 'start writeFiles cancel', paths.length)
    this.log.info('clipboardHelper', 'start writeFiles', paths)
    try {
      await this.putOnClipboard(paths)
      // The content may also have been replaced during the write; its result must not settle the
      // new one.
      if (this.isCurrent(handleUid)) this.succeed(true)
    } catch (error) {
      this.log.info('clipboardHelper', 'writeFiles error', error)
      if (this.isCurrent(handleUid)) this.fail()
    }
  }
}
