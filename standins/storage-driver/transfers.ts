/*
 * Runs uploads and downloads through a queue. An RPC call makes an entry per file and returns the
 * ids at once; a job later takes a free slot, moves the bytes through the store, and pushes
 * progress and its end. One abort signal per transfer reaches the step under way, and membership
 * in running decides whether a progress report may still go out.
 */
import { createReadStream } from 'node:fs'
import { stat } from 'node:fs/promises'
import { pipeline, Readable } from 'node:stream'
import type { ReadableStream } from 'node:stream/web'
import type { RpcMethods } from '../frame/rpcSocket'
import { FileTransferStatus as status } from '../../src/shared/transfer-record'
import { type FileStore, meter } from './fileStore'

interface TransferFile {
  taskId: string
  transferId: string
  filePath: string
}

interface UploadFile extends TransferFile {
  /** Missing when the file is only for peers on this network. */
  appId?: string
  /** Host of the cloud's object storage. */
  csEndpoint?: string
}

interface DownloadFile extends TransferFile {
  cid: string
  /** Empty when a peer offers the file. */
  downloadUrl: string
}

interface Running extends TransferFile {
  abort: AbortController
}

type Push = (method: string, param: unknown) => void
type Report = (progress: { totalSize: number; transferSize: number }) => void

/** A few transfers keep disk and line busy; more only slow each other down. */
const mostAtOnce = 4
const reportEveryMs = 100

/** Moves files between this machine, the cloud and the peers, a few at a time. */
export class Transfers {
  private readonly waiting: (() => Promise<void>)[] = []
  /**
   * Holds queued transfers too, from start until their job ends, so an interrupt also reaches
   * those that wait.
   */
  private readonly running = new Set<Running>()
  private active = 0

  constructor(
    private readonly store: FileStore,
    private readonly push: Push,
  ) {}

  readonly methods: RpcMethods = {
    'acc.storageDriver.fileService.upload': ({ taskId, files }) => ({
      tasks: files.map((file: UploadFile) =>
        this.start('upload', file, taskId, (signal, report) => this.upload(file, signal, report)),
      ),
    }),
    'acc.storageDriver.fileService.download': ({ taskId, files }) => ({
      tasks: files.map((file: DownloadFile) =>
        this.start('download', file, taskId, (signal, report) => this.download(file, signal, report)),
      ),
    }),
    'acc.storageDriver.fileService.interruptTask': ({ taskIds }) => this.interrupt(taskIds),
    // Whole folders are interrupted by the id of their task.
    'acc.storageDriver.fileService.interruptTransfer': ({ transferIds }) => this.interrupt(transferIds),
    'acc.storageDriver.fileService.deleteTask': ({ taskIds }) => this.interrupt(taskIds),
  }

  private interrupt(ids: string[]) {
    for (const transfer of this.running) {
      // Either id fits, so one task id stops all its files. The job itself removes the entry when
      // it ends.
      if (ids.includes(transfer.taskId) || ids.includes(transfer.transferId)) transfer.abort.abort()
    }
    return {}
  }

  private start(
    direction: 'upload' | 'download',
    file: TransferFile,
    task: string,
    move: (signal: AbortSignal, report: Report) => Promise<object>,
  ) {
    const transfer: Running = { ...file, taskId: file.taskId ?? task, abort: new AbortController() }
    const { taskId, transferId } = transfer
    const { signal } = transfer.abort
    const size = { totalSize: 0, transferSize: 0 }
    const tell = (state: object) =>
      this.push(`acc.storageDriver.progressService.${direction}`, { taskId, transferId, ...size, ...state })

    let reportedAt = 0
    const report: Report = (progress) => {
      // What is still on its way when a transfer breaks is no news.
      if (!this.running.has(transfer)) return
      // Noted even when the push is skipped, so the final message has the latest sizes.
      Object.assign(size, progress)
      // With reports at 0, 40, 90 and 120 ms, those at 0 and 120 are pushed; the first passes
      // since reportedAt starts at 0.
      if (Date.now() - reportedAt < reportEveryMs) return
      reportedAt = Date.now()
      tell({ status: status.ing })
    }

    this.running.add(transfer)
    this.waiting.push(async () => {
      try {
        // A transfer interrupted while queued throws here before anything is moved, and the catch
        // stays silent.
        signal.throwIfAborted()
        const result = await move(signal, report)
        // The last report may have been held back, so the end sets the moved size to the total.
        tell({ status: status.finish, transferSize: size.totalSize, ...result })
      } catch (error) {
        // Whoever interrupts a transfer knows about it.
        if (!signal.aborted) tell({ status: status.error, message: String(error) })
      } finally {
        this.running.delete(transfer)
      }
    })
    // Jobs start in a later turn, after the ids are returned and the call's other files are
    // queued.
    setImmediate(() => this.next())
    return { taskId, transferId }
  }

  private next() {
    while (this.active < mostAtOnce && this.waiting.length > 0) {
      this.active++
      // With six files four start and two wait; each end frees a slot and lets the next one in.
      void this.waiting.shift()!().finally(() => {
        this.active--
        this.next()
      })
    }
  }

  private async upload({ filePath, appId, csEndpoint }: UploadFile, signal: AbortSignal, report: Report) {
    const totalSize = (await stat(filePath)).size
    const isForCloud = Boolean(appId && csEndpoint)
    report({ totalSize, transferSize: 0 })
    // A cloud upload goes over the bytes twice, first to hash and store, then to send. Only the
    // second pass counts, or progress would run to the end and start again.
    const cid = await this.store.add(filePath, signal, (transferSize) => {
      if (!isForCloud) report({ totalSize, transferSize })
    })
    const fileKey = `files/${cid}`
    if (!isForCloud) return { cid, fileKey }

    const content = pipeline(
      createReadStream(this.store.pathOf(cid)),
      meter((transferSize) => report({ totalSize, transferSize })),
      // The request below hears of what breaks here. When it has failed itself, nobody needs to.
      () => {},
    )
    // A stream as the body makes fetch demand the half duplex option.
    const response = await fetch(new URL(fileKey, cloudStorage(csEndpoint!)), {
      method: 'PUT',
      body: Readable.toWeb(content),
      duplex: 'half',
      signal,
    } as RequestInit)
    // An HTTP error such as 500 doesn't make fetch reject. The copy in the store stays.
    if (!response.ok) throw new Error(`the cloud answered ${response.status}`)
    return { cid, fileKey }
  }

  private async download({ filePath, cid, downloadUrl }: DownloadFile, signal: AbortSignal, report: Report) {
    if (!downloadUrl) {
      const content = await this.store.read(cid)
      // A buffer comes from a peer and knows its length; a stream comes from the store, where the
      // file can be measured.
      const totalSize = Buffer.isBuffer(content) ? content.length : (await stat(this.store.pathOf(cid))).size
      report({ totalSize, transferSize: 0 })
      await this.store.saveWhole(filePath, content, signal, (transferSize) => report({ totalSize, transferSize }))
      return { cid }
    }
    const response = await fetch(downloadUrl, { signal })
    if (!response.ok || !response.body) throw new Error(`${downloadUrl} answered ${response.status}`)
    const totalSize = Number(response.headers.get('content-length') ?? 0)
    report({ totalSize, transferSize: 0 })
    // Without a length header the total starts at 0, and a compressed answer can announce fewer
    // bytes than arrive. The total therefore grows along: 300 announced and 1000 received gives
    // 1000.
    await this.store.saveWhole(filePath, Readable.fromWeb(response.body as ReadableStream), signal, (transferSize) =>
      report({ totalSize: Math.max(totalSize, transferSize), transferSize }),
    )
    return { cid }
  }
}

/** Only a cloud on this machine speaks plain HTTP. */
function cloudStorage(endpoint: string) {
  if (/^https?:/.test(endpoint)) return endpoint
  return /^(127\.|localhost\b)/.test(endpoint) ? `http://${endpoint}` : `https://${endpoint}`
}
