import type { ShareProgress } from '@shared/channels/clipboard'
import type { Unsubscribe } from '@shared/exposed'
import type { Logger } from '@shared/logger'
import { Emitter } from '@shared/registry'
import { FileTransferStatus, type TransferRecord } from '@shared/transfer-record'
import { nanoid } from 'nanoid'
import type { AccDownloadService, AccUploadService } from '../../transfers'

/** Transfers of the clipboard have groups of their own. */
export const shareGroups = { text: 'clipboardSharingText', file: 'clipboardSharingFile' } as const

export type ShareResult<Data> = { success: true; data: Data } | { success: false }

type Transfers = Pick<AccUploadService | AccDownloadService, 'listRecords' | 'clearRecords' | 'onUpdate'>

/**
 * Sends or receives one clipboard content at a time; a new one replaces the one before. What has to be transferred is
 * done when the records of the group say so.
 */
export abstract class Share<Input, Data> {
  /** Marks the transfers of the current content; empty when there is none. */
  protected handleUid = ''
  private settle?: (result: ShareResult<Data>) => void
  private readonly progress = new Emitter<ShareProgress>()
  private readonly stopListening: Unsubscribe

  constructor(
    private readonly transfers: Transfers,
    protected readonly groupId: (typeof shareGroups)[keyof typeof shareGroups],
    private readonly logger: Logger,
  ) {
    this.stopListening = transfers.onUpdate((change) => {
      if (change === 'update') this.follow()
    })
  }

  /** Starts the work on a content. What needs no transfer returns its result at once. */
  protected abstract begin(input: Input, handleUid: string): Promise<Data | undefined>

  /** Called with the finished records of the group, at least one, whenever they may have become more. */
  protected abstract complete(finished: TransferRecord[]): void

  /** Always resolves; a content that is cancelled fails. */
  handle(input: Input): Promise<ShareResult<Data>> {
    this.cancel()
    const handleUid = nanoid()
    this.handleUid = handleUid
    return new Promise((settle) => {
      this.settle = settle
      this.begin(input, handleUid).then(
        (data) => data !== undefined && this.isCurrent(handleUid) && this.succeed(data),
        (error) => {
          this.logger.info('clipboardHelper', 'handle error', error)
          if (this.isCurrent(handleUid)) this.fail()
        },
      )
    })
  }

  cancel() {
    this.fail()
    this.handleUid = ''
    this.clearTransfers()
  }

  isHandling() {
    return this.settle !== undefined
  }

  onProgress(listener: (progress: ShareProgress) => void): Unsubscribe {
    this.progress.on(listener)
    return () => this.progress.off(listener)
  }

  destroy() {
    this.cancel()
    this.progress.clear()
    this.stopListening()
  }

  protected isCurrent(handleUid: string) {
    return this.isHandling() && this.handleUid === handleUid
  }

  protected succeed(data: Data) {
    this.end({ success: true, data })
  }

  protected fail() {
    this.end({ success: false })
  }

  /** Ends unfinished ones, too. */
  protected clearTransfers() {
    this.transfers.clearRecords(this.groupId)
  }

  private end(result: ShareResult<Data>) {
    const { settle } = this
    this.settle = undefined
    settle?.(result)
  }

  private follow() {
    const records = this.transfers.listRecords(this.groupId)
    if (records.length === 0) return
    const sum = (size: 'totalSize' | 'transferSize') => records.reduce((total, record) => total + record[size], 0)
    const [totalSize, transferSize] = [sum('totalSize'), sum('transferSize')]
    this.progress.emit({ totalSize, transferSize, progress: totalSize && transferSize / totalSize })

    if (records.some(({ status }) => status === FileTransferStatus.error)) {
      if (this.isHandling()) this.cancel()
      return
    }
    const finished = records.filter(({ status }) => status === FileTransferStatus.finish)
    if (finished.length > 0 && this.isHandling()) this.complete(finished)
  }
}
