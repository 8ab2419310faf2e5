import type { Shell, ShellWindow } from '@shell/types'

const message = 'mix-window-developer-tools'

/** Keeps Ctrl+I from a window's page. With `opensTools` it opens and closes the developer tools. */
export function guardDeveloperKeys({ ipc }: Shell, window: ShellWindow, opensTools: boolean) {
  window.on('document-ready', () => {
    // A page that goes away meanwhile needs no guard.
    window.eval(swallowKeys).catch(() => {})
  })
  if (!opensTools) return
  const stopListening = ipc.on(message, (from) => {
    if (from === window) void window.toggleDevTools()
  })
  window.on('closed', stopListening)
}

const swallowKeys = `addEventListener('keydown', (event) => {
  if (!event.ctrlKey || event.key.toLowerCase() !== 'i') return
  event.preventDefault()
  event.stopImmediatePropagation()
  __shell.send('${message}')
}, true)`
