import type { ShellWindow } from '@shell/types'

/** Keeps a window above all others, whatever puts itself in front. */
export function windowAlwaysTop(window: ShellWindow, { level = 'normal', delay = 100 } = {}) {
  const timer = setInterval(async () => {
    try {
      await window.setAlwaysOnTop(true, level)
    } catch {
      // The window is on its way out.
      clearInterval(timer)
    }
  }, delay)
  window.on('closed', () => clearInterval(timer))
}

/** Brings a window back to full screen whenever it leaves it. */
export function windowCannotCloseFullscreen(window: ShellWindow) {
  window.on('resize', async () => {
    await window.setFullScreenable(true)
    await window.setFullScreen(true)
  })
}

export function windowReCreate(window: ShellWindow, open: () => void) {
  window.on('closed', () => setTimeout(open))
}

export function windowCannotClose(window: ShellWindow) {
  window.on('close-request', (request) => request.refuse())
}
