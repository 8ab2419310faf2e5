/*
 * Passes clipboard content between this computer and a peer. A report from the watcher marks a
 * local change and emits `clipboardUpdate`; `requestSend` then reads the clipboard, lets a sender
 * work on it and emits `requestSendFinished` if the result differs from what was last shared.
 * Content from the peer takes the other way, through a receiver that writes it to the clipboard
 * without it counting as a local change. The senders and receivers exist only between `start` and
 * `stop`, and requests to send or receive outside that time resolve to false.
 */
import type { Served } from '@shared/channels/channelContract'
import {
  clipboardChannel,
  type ClipboardCommands,
  type ClipboardSendResult,
  type SharedClipboardFile,
  type ShareProgress,
} from '@shared/channels/clipboard'
import type { Logger } from '@shared/logger'
import { EventBus } from '@shared/registry'
import type { Settings } from '@shared/settings'
import type { Shell } from '@shell/types'
import { join } from 'node:path'
import { serveChannel } from '../channels'
import { injectLogger } from '../logging'
import { injectSettings } from '../startup/desktopSettings'
import { injectShell } from '../startup/desktopShell'
import {
  type AccDownloadService,
  type AccUploadService,
  getBaseCachePath,
  injectAccDownloadService,
  injectAccUploadService,
} from '../transfers'
import { ClipboardWatcher } from './ClipboardWatcher'
import { FileShareReceiver } from './sharing/FileShareReceiver'
import { FileShareSender } from './sharing/FileShareSender'
import type { Share, ShareResult } from './sharing/Share'
import { type ReceivedText, TextShareReceiver } from './sharing/TextShareReceiver'
import { TextShareSender } from './sharing/TextShareSender'

interface Events {
  clipboardUpdate: void
  requestSendFinished: ClipboardSendResult
}

/** What was last sent or received, so that it isn't sent back. */
type SharedContent = { text: string } | { fileCid: string } | { fileList: SharedClipboardFile[] }

interface Shares {
  textReceiver: TextShareReceiver
  textSender: TextShareSender
  fileReceiver: FileShareReceiver
  fileSender: FileShareSender
}

/** Keeps the teacher's clipboard in step with that of a student device while the teacher controls it. */
@injectAccUploadService
@injectAccDownloadService
@injectShell
@injectSettings
@injectLogger
export class ClipboardService implements Served<ClipboardCommands> {
  private readonly watcher: ClipboardWatcher
  private readonly events = new EventBus<Events>()
  private isStarted = false
  /**
   * Set between `start` and `stop`. Each start makes a new object, so its identity also tells a
   * running `requestSend` whether its session is still the current one.
   */
  private shares?: Shares
  /**
   * Set after a successful receive or when something is announced. Only the latest content is
   * kept, whatever its kind.
   */
  private lastShared?: SharedContent
  /** Something was copied here that hasn't been sent yet. */
  private hasLocalChange = false
  /**
   * Raised around the service's own writes; swallows a single report of the watcher.
   */
  private ignoresNextChange = false

  constructor(
    private readonly uploads: AccUploadService,
    private readonly downloads: AccDownloadService,
    private readonly shell: Pick<Shell, 'app' | 'clipboard'>,
    { companionFolder }: Pick<Settings, 'companionFolder'>,
    private readonly logger: Logger,
  ) {
    this.watcher = new ClipboardWatcher(companionFolder, logger)
    serveChannel(clipboardChannel, this)
  }

  /**
   * A second call returns at once, without waiting for the watcher that the first one is starting.
   */
  async start() {
    if (this.isStarted) return
    this.isStarted = true
    this.hasLocalChange = false
    await this.watcher.startServer()
    // Stopped in the meantime.
    if (!this.isStarted) return
    // Needed on each start, because `stopServer` forgets its listeners.
    this.watcher.onUpdate(() => this.noticeChange())
    this.shares = this.createShares()
  }

  /**
   * Destroying the shares settles what they were handling as failed, so callers that still wait
   * get false. Listeners of `events` are dropped too and have to subscribe again after the next
   * start.
   */
  async stop() {
    this.isStarted = false
    this.watcher.stopServer()
    this.events.clearAll()
    for (const share of this.allShares()) share.destroy()
    this.shares = undefined
    // Taken before the reset, since it decides below whether the clipboard is overwritten. A short
    // text, kept as `{ text }`, is left there.
    const { lastShared } = this
    this.lastShared = undefined
    this.hasLocalChange = false
    this.ignoresNextChange = false
    // Shared files and long texts don't outlive the sharing.
    const hasFiles = lastShared && ('fileCid' in lastShared || ('fileList' in lastShared && lastShared.fileList.length))
    if (hasFiles) await this.shell.clipboard.writeText('')
  }

  /**
   * Idle shares are skipped, because `cancel` would also clear the records of their group.
   */
  cancelAll() {
    for (const share of this.allShares()) if (share.isHandling()) share.cancel()
  }

  /**
   * Sends at most once per local change. False means that there was nothing to send, that the work
   * failed or was cancelled, or that the files equal those last shared. A repeated text gives
   * true, although it isn't announced again.
   */
  async requestSend(): Promise<boolean> {
    if (!this.hasLocalChange || !this.shares) return false
    // Reset before the first await, so that a copy made during the sending raises it again.
    this.hasLocalChange = false
    const { shares } = this
    // The sharing may end while another program gives out what it has copied.
    const hasEnded = () => this.shares !== shares
    try {
      const paths = await this.shell.clipboard.readFiles()
      if (hasEnded()) return false
      if (paths.length > 0) {
        // `handle` replaces only the content of its own share; this also ends a running receive or
        // a text being sent.
        this.cancelAll()
        return this.announceFiles(await shares.fileSender.handle(paths))
      }
      // Reached only without files, so files win when the clipboard offers both.
      const text = await this.shell.clipboard.readText()
      if (hasEnded()) return false
      this.cancelAll()
      const sent = await shares.textSender.handle(text)
      if (sent.success) this.announceText(sent.data)
      return sent.success
    } catch (error) {
      this.logger.error('clipboardHelper', 'requestSend error', error)
      return false
    }
  }

  receiveText(text: string) {
    return this.takeText({ text }, { text })
  }

  receiveTextFile(fileCid: string) {
    return this.takeText({ fileCid }, { fileCid })
  }

  async receiveFiles(fileList: SharedClipboardFile[]): Promise<boolean> {
    if (!this.shares) return false
    this.cancelAll()
    const { success } = await this.shares.fileReceiver.handle(fileList)
    if (success) this.lastShared = { fileList }
    return success
  }

  /**
   * Unlike a received text, this goes past `writeUnnoticed`, so a report of it counts as a local
   * change.
   */
  writeText(text: string) {
    return this.shell.clipboard.writeText(text)
  }

  readText() {
    return this.shell.clipboard.readText()
  }

  onRequestSendFinished = (handler: (content: ClipboardSendResult) => void) =>
    this.listen('requestSendFinished', handler)
  onClipboardUpdate = (handler: () => void) => this.listen('clipboardUpdate', handler)
  /**
   * Binds to the shares of this moment. Before `start` there are none and the handler is never
   * called; after a restart it has to be registered anew.
   */
  onSendProgress = (handler: (progress: ShareProgress) => void) =>
    onProgress([this.shares?.textSender, this.shares?.fileSender], handler)
  onReceiveProgress = (handler: (progress: ShareProgress) => void) =>
    onProgress([this.shares?.textReceiver, this.shares?.fileReceiver], handler)

  private listen<Name extends keyof Events>(name: Name, handler: (value: Events[Name]) => void) {
    this.events.on(name, handler)
    return () => this.events.off(name, handler)
  }

  private createShares(): Shares {
    const { uploads, downloads, logger } = this
    const { clipboard } = this.shell
    const folder = getBaseCachePath(this.shell.app.path('userData'))
    // Has to be a folder of its own, since the receiver deletes it whole when it is destroyed.
    const receivedFiles = join(this.shell.app.path('temp'), 'ClipboardSharing/receiveFiles')
    return {
      textReceiver: new TextShareReceiver(
        downloads,
        folder,
        (text) => this.writeUnnoticed(() => clipboard.writeText(text)),
        logger,
      ),
      textSender: new TextShareSender(uploads, folder, logger),
      fileReceiver: new FileShareReceiver(
        downloads,
        receivedFiles,
        (paths) => this.writeUnnoticed(() => clipboard.writeFiles(paths)),
        logger,
      ),
      fileSender: new FileShareSender(uploads, logger),
    }
  }

  /**
   * Empty while stopped, so `cancelAll` and `stop` may be called at any time.
   */
  private allShares() {
    return Object.values(this.shares ?? {}) as Share<unknown, unknown>[]
  }

  /**
   * A new copy makes running transfers outdated, so they are cancelled before listeners hear of
   * it. For the service's own write that would be wrong: the receiver is still handling its
   * content then, and would be cancelled by its own success.
   */
  private noticeChange() {
    if (this.ignoresNextChange) {
      this.ignoresNextChange = false
      return
    }
    this.hasLocalChange = true
    this.cancelAll()
    this.events.emit('clipboardUpdate', undefined)
  }

  /** The watcher may report the change before the clipboard has answered. */
  private async writeUnnoticed(write: () => Promise<void>) {
    // Raised before the write, as the report can overtake the answer.
    this.ignoresNextChange = true
    try {
      await write()
    } catch (error) {
      // Nothing was written, so the flag mustn't swallow the user's next copy.
      this.ignoresNextChange = false
      throw error
    }
  }

  private async takeText(input: ReceivedText, content: SharedContent): Promise<boolean> {
    if (!this.shares) return false
    this.cancelAll()
    const { success } = await this.shares.textReceiver.handle(input)
    if (success) this.lastShared = content
    return success
  }

  /**
   * An empty list comes from the sender when there were only folders or too many bytes; nothing is
   * announced then.
   */
  private announceFiles(sent: ShareResult<SharedClipboardFile[]>): boolean {
    if (!sent.success || sent.data.length === 0) return false
    const last = this.lastShared && 'fileList' in this.lastShared ? this.lastShared.fileList : []
    if (areSameFiles(sent.data, last)) return false
    this.lastShared = { fileList: sent.data }
    this.events.emit('requestSendFinished', { type: 'file', data: { fileArray: sent.data } })
    return true
  }

  /**
   * Compares with the latest content only: texts A, B, A are announced three times, but A, A just
   * once.
   */
  private announceText({ text, fileCid }: { text: string; fileCid?: string }) {
    const last = this.lastShared ?? {}
    if (fileCid !== undefined) {
      if ('fileCid' in last && last.fileCid === fileCid) return
      this.lastShared = { fileCid }
      this.events.emit('requestSendFinished', { type: 'text', data: { fileCid } })
    } else if (text !== ('text' in last ? last.text : '')) {
      this.lastShared = { text }
      this.events.emit('requestSendFinished', { type: 'text', data: { text } })
    }
  }
}

/**
 * Goes by `fileCid`, not by name or order: [a, b] equals [b, a], while [a] and [a, b] differ in
 * length.
 */
function areSameFiles(files: SharedClipboardFile[], others: SharedClipboardFile[]) {
  const cids = new Set(others.map(({ fileCid }) => fileCid))
  return files.length === others.length && files.every(({ fileCid }) => cids.has(fileCid))
}

/**
 * Joins several shares under one unsubscribe function; missing shares are skipped.
 */
function onProgress(
  shares: (Pick<Share<unknown, unknown>, 'onProgress'> | undefined)[],
  handler: (progress: ShareProgress) => void,
) {
  const offs = shares.map((share) => share?.onProgress(handler))
  return () => {
    for (const off of offs) off?.()
  }
}
