import type { GlobalMessageOptions } from '@pages/features/global-message'
import type { SettingsState } from '@pages/stores/settings'
import type { ClipboardCommands, ClipboardSendResult } from '@shared/channels/clipboard'
import type { YkrCommands } from '@shared/channels/ykr'
import type { Unsubscribe } from '@shared/exposed'
import type { Logger } from '@shared/logger'
import type { StudentMessage } from '@shared/studentMessages'

export interface ClipboardSharingTools {
  /** The clipboard of this computer. */
  clipboard: ClipboardCommands
  ykr: Pick<YkrCommands, 'forwardToStudent' | 'onReceiveStudentNotify'>
  settings(): SettingsState['remoteControlSetting']['clipboard']
  /** The devices under remote control. */
  controlledUids(): string[]
  /** Stands beside the name of the student in the remote view; null: nothing. */
  showBesideName(text: string | null): void
  tellEverywhere(text: string, options: GlobalMessageOptions): void
  clearMessage(): void
  logger: Pick<Logger, 'error'>
}

const progressText = (percent: number) => `同步剪贴板内容 ${Math.round(percent)}%`

interface Progress {
  /** From 0 to 1. */
  progress: number
}
// Upload and download share one scale.
const uploadText = ({ progress }: Progress) => progressText(10 * progress)
const downloadText = ({ progress }: Progress) => progressText(10 + 90 * progress)

const nothingShared = { send: false, receive: false }

/**
 * Keeps the clipboards of the teacher and of remote-controlled students in step. What the teacher copied goes to the
 * students when the teacher turns to their screen; theirs come here when the teacher turns away.
 */
export function createClipboardSharing(tools: ClipboardSharingTools) {
  const { clipboard, ykr, showBesideName, clearMessage } = tools
  let listeners: Unsubscribe[] = []
  let shares = nothingShared
  /** The teacher works on the student's screen. */
  let isFocused = false
  // The newer one of the two sides wins, so at most one of them waits.
  let pendingSend: ClipboardSendResult | undefined
  let pendingReceive: ClipboardSendResult | undefined

  /** A device that doesn't hear it keeps the clipboard that it has. */
  function tellStudents(method: string, params: unknown) {
    const uids = tools.controlledUids()
    if (uids.length > 0) ykr.forwardToStudent(`teacher.remoteControl.clipboard.${method}`, uids, params).catch(() => {})
  }
  const tellAway = (text: string, duration: number) => {
    if (!isFocused) tools.tellEverywhere(text, { type: 'success', duration, replace: true })
  }

  function send() {
    if (pendingSend) tellStudents('receive', pendingSend)
    pendingSend = undefined
  }

  async function receive() {
    const content = pendingReceive
    if (!content) return
    pendingReceive = undefined
    if (!(await write(content))) return clearMessage()
    showBesideName(null)
    if (isFocused) clearMessage()
    else tellAway('剪贴板同步完成', 500)
  }

  function write({ type, data }: ClipboardSendResult) {
    if (type === 'file') return clipboard.receiveFiles(data.fileArray)
    return data.fileCid === undefined ? clipboard.receiveText(data.text) : clipboard.receiveTextFile(data.fileCid)
  }
  const receiveSafely = () =>
    void receive().catch((error: unknown) => tools.logger.error('clipboardSharing', 'receive error', error))

  function cancelAll() {
    clipboard.cancelAll()
    showBesideName(null)
  }

  const listenToTeacher = () => [
    clipboard.onRequestSendFinished((content) => {
      pendingSend = content
      pendingReceive = undefined
      if (isFocused) send()
    }),
    clipboard.onClipboardUpdate(() => tellStudents('requestSyncCancel', pendingSend ?? null)),
  ]

  function hear({ method, params }: StudentMessage) {
    switch (method) {
      case 'student.remoteControl.clipboard.receive':
        pendingReceive = params
        pendingSend = undefined
        if (!isFocused) receiveSafely()
        break
      case 'student.remoteControl.clipboard.receiveSuccess':
      case 'student.remoteControl.clipboard.receiveFail':
        showBesideName(null)
        break
      case 'student.remoteControl.clipboard.receiveProgress':
        showBesideName(downloadText(params))
        break
      case 'student.remoteControl.clipboard.sendProgress':
        tellAway(uploadText(params), 1000)
        break
      case 'student.remoteControl.clipboard.requestSyncCancel':
        cancelAll()
    }
  }
  const listenToStudents = () =>
    ykr.onReceiveStudentNotify((message, { teachingDeviceUid }) => {
      // Only whom the teacher controls may change the teacher's clipboard.
      if (tools.controlledUids().includes(teachingDeviceUid)) hear(message)
    })

  /** The clipboard has transfers to follow only once it has started. */
  async function startClipboard() {
    const current = listeners
    await clipboard.start()
    if (current !== listeners) return
    listeners.push(
      clipboard.onSendProgress((progress) => showBesideName(uploadText(progress))),
      clipboard.onReceiveProgress((progress) => {
        showBesideName(downloadText(progress))
        tellAway(downloadText(progress), 15_000)
      }),
    )
  }

  function clear() {
    for (const stopListening of listeners) stopListening()
    listeners = []
    shares = nothingShared
    pendingSend = undefined
    pendingReceive = undefined
    isFocused = false
  }

  return {
    async startClipboardSharing() {
      clear()
      const { sync, send: sends, receive: receives } = tools.settings()
      if (!sync || !(sends || receives)) return
      shares = { send: sends, receive: receives }
      showBesideName(null)
      if (shares.send) listeners.push(...listenToTeacher())
      if (shares.receive) listeners.push(listenToStudents())
      startClipboard().catch((error: unknown) => tools.logger.error('clipboardSharing', 'start error', error))
    },
    async stopClipboardSharing() {
      clear()
      clearMessage()
      await clipboard.stop()
    },
    /** The teacher turns to the student's screen. */
    active() {
      isFocused = true
      clearMessage()
      if (pendingSend) send()
      // The content comes back as an event, if there is any that the students don't have.
      else if (shares.send) clipboard.requestSend().catch(() => {})
    },
    /** The teacher turns away from it. */
    unActive() {
      isFocused = false
      if (pendingReceive) receiveSafely()
      else if (shares.receive) tellStudents('requestSync', null)
    },
    cancelAll,
  }
}
