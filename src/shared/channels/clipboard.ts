import type { Unsubscribe } from '../exposed'
import type { ChannelContract } from './channelContract'

export interface SharedClipboardFile {
  fileName: string
  fileCid: string
  /** Bytes. */
  fileSize: number
}

/** One clipboard content on its way between teacher and student. Long texts travel as a file. */
export type ClipboardSendResult =
  | { type: 'text'; data: { text: string; fileCid?: undefined } | { fileCid: string; text?: undefined } }
  | { type: 'file'; data: { fileArray: SharedClipboardFile[] } }

export interface ShareProgress {
  /** Bytes. */
  totalSize: number
  transferSize: number
  /** From 0 to 1. */
  progress: number
}

export interface ClipboardCommands {
  requestSend(): Promise<boolean>
  receiveText(text: string, unused?: unknown): Promise<boolean>
  receiveTextFile(fileCid: string, unused?: unknown): Promise<boolean>
  receiveFiles(files: SharedClipboardFile[]): Promise<boolean>
  readText(kind?: string): Promise<string>
  start(): Promise<void>
  writeText(text: string, kind?: string): Promise<void>
  stop(): Promise<void>
  cancelAll(): void
  onRequestSendFinished(handler: (content: ClipboardSendResult) => void): Unsubscribe
  onClipboardUpdate(handler: () => void): Unsubscribe
  /** Subscribe to progress after each `start`. */
  onSendProgress(handler: (progress: ShareProgress) => void): Unsubscribe
  onReceiveProgress(handler: (progress: ShareProgress) => void): Unsubscribe
}

export const clipboardChannel: ChannelContract<ClipboardCommands> = {
  name: 'clipboard',
  commands: {
    requestSend: 'invoke',
    receiveText: 'invoke',
    receiveTextFile: 'invoke',
    receiveFiles: 'invoke',
    readText: 'invoke',
    start: 'invoke',
    writeText: 'done',
    stop: 'done',
    cancelAll: 'call',
    onRequestSendFinished: 'listen',
    onClipboardUpdate: 'listen',
    onSendProgress: 'listen',
    onReceiveProgress: 'listen',
  },
}
