import type { Logger } from '@shared/logger'
import type { TransferRecord } from '@shared/transfer-record'
import { rmSync } from 'node:fs'
import { mkdir } from 'node:fs/promises'
import { dirname, join } from 'node:path'
import { type AccUploadService, Writer } from '../../transfers'
import { Share, shareGroups } from './Share'

export const ClipboardTextSharingType = { text: '1', file: '2' } as const

/** Longer texts don't fit into a message. The length counts UTF-16 units. */
export function getTextSharingType(length: number) {
  return length > 1024 ? ClipboardTextSharingType.file : ClipboardTextSharingType.text
}

export type SentText = { text: string; fileCid?: undefined } | { fileCid: string; text: '' }

/** Sends a short text as it is, and offers a long one to the peers as a file. */
export class TextShareSender extends Share<string, SentText> {
  private readonly path: string
  private readonly writer: Writer

  constructor(
    private readonly uploads: AccUploadService,
    folder: string,
    logger: Logger,
  ) {
    super(uploads, shareGroups.text, logger)
    this.path = join(folder, 'send.txt')
    this.writer = new Writer(this.path)
  }

  /** Copied texts may be passwords, so they don't outlive the sharing. */
  override destroy() {
    super.destroy()
    rmSync(this.path, { force: true })
  }

  protected async begin(text: string, handleUid: string): Promise<SentText | undefined> {
    if (getTextSharingType(text.length) === ClipboardTextSharingType.text) return { text }
    await mkdir(dirname(this.path), { recursive: true })
    await this.writer.write(text)
    if (!this.isCurrent(handleUid)) return undefined
    await this.uploads.uploadFiles({
      taskUid: handleUid,
      groupId: this.groupId,
      noCloud: true,
      files: [
        {
          transferUid: handleUid,
          filePath: this.path,
          totalSize: 0,
          name: 'send.txt',
          parentUid: '',
          storageUid: '',
        },
      ],
    })
    return undefined
  }

  protected complete([{ taskUid, files }]: TransferRecord[]) {
    if (taskUid === this.handleUid) this.succeed({ fileCid: files[0].fileCid, text: '' })
    else this.fail()
    this.clearTransfers()
  }
}
