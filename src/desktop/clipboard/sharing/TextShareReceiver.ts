/*
 * Writes a received text to the clipboard, either directly or after downloading it as a file. For
 * a download, `begin` leaves the result open, and `complete` hands the finished file to `take`,
 * which reads it, deletes it and settles the result.
 */
import type { Logger } from '@shared/logger'
import type { TransferRecord } from '@shared/transfer-record'
import { readFile, rm } from 'node:fs/promises'
import type { AccDownloadService } from '../../transfers'
import { Share, shareGroups } from './Share'

/**
 * The `undefined` in the first form lets a check of `fileCid` tell the two apart.
 */
export type ReceivedText = { text: string; fileCid?: undefined } | { fileCid: string }

/** Puts a peer's text on the clipboard; a long one is fetched first. */
export class TextShareReceiver extends Share<ReceivedText, true> {
  constructor(
    private readonly downloads: AccDownloadService,
    private readonly folder: string,
    private readonly writeText: (text: string) => Promise<void>,
    logger: Logger,
  ) {
    super(downloads, shareGroups.text, logger)
  }

  protected async begin(input: ReceivedText, handleUid: string): Promise<true | undefined> {
    if (input.fileCid === undefined) {
      await this.writeText(input.text)
      return true
    }
    await this.downloads.downloadFile({
      taskUid: handleUid,
      transferUid: handleUid,
      uid: handleUid,
      fileCid: input.fileCid,
      filePath: [this.folder],
      name: 'receive.txt',
      totalSize: 0,
      fileUrl: '',
      groupId: this.groupId,
    })
    return undefined
  }

  protected complete(finished: TransferRecord[]) {
    const { taskUid, path } = finished.at(-1)!
    // Not awaited; `take` settles the result later and handles its own errors.
    if (taskUid === this.handleUid) void this.take(path!, taskUid)
    else this.fail()
    this.clearTransfers()
  }

  private async take(path: string, handleUid: string) {
    try {
      const content = await readFile(path)
      const text = content.toString()
      // Copied texts may be passwords.
      content.fill(0)
      // Deleted before the check below, so that the text of a cancelled receive doesn't stay on
      // disk either.
      await rm(path)
      if (!this.isCurrent(handleUid)) return
      await this.writeText(text)
      if (this.isCurrent(handleUid)) this.succeed(true)
    } catch {
      if (this.isCurrent(handleUid)) this.fail()
    }
  }
}
