import type { SharedClipboardFile } from '@shared/channels/clipboard'
import { baseName, normalizeFileNames } from '@shared/fileNames'
import type { Logger } from '@shared/logger'
import type { TransferRecord } from '@shared/transfer-record'
import type { ShellClipboard } from '@shell/types'
import { nanoid } from 'nanoid'
import { existsSync, readdirSync, rmSync } from 'node:fs'
import { mkdir } from 'node:fs/promises'
import { join } from 'node:path'
import type { AccDownloadService } from '../../transfers'
import { Share, shareGroups } from './Share'

/** Fetches a peer's files and puts them on the clipboard. */
export class FileShareReceiver extends Share<SharedClipboardFile[], true> {
  private requestedCount = 0
  private writeTimer?: NodeJS.Timeout

  constructor(
    private readonly downloads: AccDownloadService,
    private readonly folder: string,
    private readonly clipboard: Pick<ShellClipboard, 'writeFiles'>,
    private readonly log: Logger,
  ) {
    super(downloads, shareGroups.file, log)
  }

  override destroy() {
    super.destroy()
    if (!existsSync(this.folder)) return
    for (const entry of readdirSync(this.folder, { withFileTypes: true })) {
      if (entry.isFile()) rmSync(join(this.folder, entry.name), { force: true })
    }
  }

  protected async begin(files: SharedClipboardFile[], handleUid: string): Promise<true | undefined> {
    if (files.length === 0) return true
    this.requestedCount = files.length
    await mkdir(this.folder, { recursive: true })
    // The peer may run another system, and may send two files of one name from two folders.
    const names = normalizeFileNames(
      [],
      files.map(({ fileName }) => baseName('\\', fileName)),
    )
    for (const [index, { fileCid, fileSize }] of files.entries()) {
      if (!this.isCurrent(handleUid)) return undefined
      const transferUid = nanoid()
      await this.downloads.downloadFile({
        taskUid: transferUid,
        transferUid,
        uid: handleUid,
        fileCid,
        filePath: [this.folder],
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
    if (finished.some(({ uid }) => uid !== handleUid)) return this.fail()
    if (finished.length < this.requestedCount) return
    this.log.info('clipboardHelper', 'finish file receiver')
    this.clearTransfers()
    const paths = finished.map(({ path }) => path!)
    const delayMs = paths.every((path) => existsSync(path)) ? 50 : 1000
    this.log.info('clipboardHelper', 'timeout writeFiles to clipboard', delayMs)
    clearTimeout(this.writeTimer)
    this.writeTimer = setTimeout(() => void this.writeFiles(paths, handleUid), delayMs)
  }

  private async writeFiles(paths: string[], handleUid: string) {
    if (!this.isCurrent(handleUid)) return this.log.info('clipboardHelper', 'start writeFiles cancel', paths.length)
    this.log.info('clipboardHelper', 'start writeFiles', paths)
    try {
      await this.clipboard.writeFiles(paths)
      if (this.isCurrent(handleUid)) this.succeed(true)
    } catch (error) {
      this.log.info('clipboardHelper', 'writeFiles error', error)
      if (this.isCurrent(handleUid)) this.fail()
    }
  }
}
