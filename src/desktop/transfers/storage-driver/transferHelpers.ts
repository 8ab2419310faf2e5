import type { Unsubscribe } from '@shared/exposed'
import { Emitter } from '@shared/registry'
import type { FileTransferStatus } from '@shared/transfer-record'
import type { AccServer } from './AccServer'

/** How far the driver is with one file. Sizes are bytes. */
export interface TransferProgress {
  taskId: string
  transferId: string
  totalSize: number
  transferSize: number
  status: FileTransferStatus
  /** Known when an upload has finished: its content id and its key in storage. */
  cid?: string
  fileKey?: string
}

export interface UploadEntry {
  filePath: string
  transferId: string
  taskId: string
}

export interface DownloadEntry {
  /** The whole target, file name included. */
  filePath: string
  cid: string
  /** Empty when a peer offers the file. */
  downloadUrl: string
  taskId: string
  transferId: string
}

export type Driver = Pick<AccServer, 'wsClient' | 'getConfig'>

const fileService = 'acc.storageDriver.fileService'

/** What the driver does for both directions. */
class TransferHelper {
  private readonly progress = new Emitter<TransferProgress>()

  constructor(
    protected readonly server: Driver,
    direction: 'upload' | 'download',
  ) {
    const push = `acc.storageDriver.progressService.${direction}`
    server.wsClient.on('Message', (message) => {
      if (message?.method === push) this.progress.emit(message.param)
    })
  }

  onProgress(listener: (progress: TransferProgress) => void): Unsubscribe {
    this.progress.on(listener)
    return () => this.progress.off(listener)
  }

  isOpen = () => this.server.wsClient.isConnected()
  /** The link to the driver is there. */
  onOpen = (listener: () => void): Unsubscribe => this.server.wsClient.on('Open', listener)
  /** The driver has ended, or can't be reached any more. */
  onClose = (listener: () => void): Unsubscribe => this.server.wsClient.on('Close', listener)

  async stopByTaskUid(tasks: { taskIds: string[] }) {
    await this.call('interruptTask', tasks)
  }

  async stopByTransferUid(transfers: { transferIds: string[] }) {
    await this.call('interruptTransfer', transfers)
  }

  async delete(tasks: { taskIds: string[] }) {
    await this.call('deleteTask', tasks)
  }

  protected call(method: string, param: unknown) {
    return this.server.wsClient.call(`${fileService}.${method}`, param)
  }
}

export class AccUploadHelper extends TransferHelper {
  constructor(server: Driver) {
    super(server, 'upload')
  }

  /** With `noCloud` the files are only offered to peers on this network. */
  async upload({ taskId, noCloud, files }: { taskId: string; noCloud?: boolean; files: UploadEntry[] }) {
    const { appId, ...cloud } = this.server.getConfig()
    const config = noCloud ? cloud : { ...cloud, appId }
    const reply = await this.call('upload', { taskId, files: files.map((file) => ({ ...config, ...file })) })
    return (reply?.tasks ?? []) as unknown[]
  }
}

export class AccDownloadHelper extends TransferHelper {
  constructor(server: Driver) {
    super(server, 'download')
  }

  async download(request: { taskId: string; files: DownloadEntry[] }) {
    await this.call('download', request)
  }
}
