import type { DragHelper, MixWindow } from '@shared/exposed'
import type { PageBridge } from '@shared/page-bridge'

/** The messages between pages and the desktop process's side of the window system. */
export function createMixWindow(shell: PageBridge, platform: string): MixWindow {
  return {
    onBlur: (handler) => void shell.on('mix-window-blur', handler),
    onFocus: (handler) => void shell.on('mix-window-focus', handler),
    onRequestCommand: (handler) => void shell.on('mix-window-request-command', handler as () => void),
    show: (key) => shell.send('mix-window-child-show', key),
    hide: (key) => shell.send('mix-window-child-hide', key),
    focus: (key) => (key ? shell.send('mix-window-child-focus', key) : shell.send('mix-window-focus')),
    blur: (key) => (key ? shell.send('mix-window-child-blur', key) : shell.send('mix-window-blur')),
    onChildWindowShow: (handler) => void shell.on('mix-window-child-show', handler as () => void),
    onChildWindowHide: (handler) => void shell.on('mix-window-child-hide', handler as () => void),
    setIgnoreMouse: (ignore) => shell.send('mix-window-ignore-mouse', ignore),
    getLoadMode: () => shell.invoke('getLoadMode') as ReturnType<MixWindow['getLoadMode']>,
    systemApi: { platform },
    messageChannel: {
      send: (name, values) => shell.send('mix-window-message-channel-send', name, values),
      async invoke(name, values) {
        const answer = (await shell.invoke('mix-window-message-channel-invoke', name, values)) as
          | { success: true; result: unknown[] }
          | { success: false; reason: string }
        if (!answer.success) throw new Error(answer.reason)
        return answer.result
      },
      sendInvokeResultWithSuccess: (id, values) =>
        shell.send('mix-window-message-channel-invoke-result-success', id, values),
      sendInvokeResultWithWithError: (id, reason) =>
        shell.send('mix-window-message-channel-invoke-result-error', id, reason),
      listenSend: (handler) => void shell.on('mix-window-message-channel-listen-send', handler as () => void),
      listenInvoke: (handler) => void shell.on('mix-window-message-channel-listen-invoke', handler as () => void),
    },
  }
}

export function createDragHelper(shell: PageBridge): DragHelper {
  const turn = (frameName: string, on: boolean) => shell.send(`${frameName}-window-drag-open`, on)
  return { enabled: (frameName) => turn(frameName, true), disabled: (frameName) => turn(frameName, false) }
}
