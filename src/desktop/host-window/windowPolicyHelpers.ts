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

const answerWithinMs = 2000

/**
 * Alt+F4 and the task bar do what the cross of the window does: its page carries that out, or keeps the window. One that
 * can't answer doesn't keep it.
 */
export function windowAsksPage(window: ShellWindow) {
  window.on('close-request', async (request) => {
    request.refuse()
    const tooLong = new Promise<false>((resolve) => setTimeout(resolve, answerWithinMs, false))
    const answer = window.eval<boolean>('window.answerCloseRequest ? (answerCloseRequest(), true) : false')
    const isAnswered = await Promise.race([answer, tooLong]).catch(() => false)
    if (!isAnswered) await window.destroy()
  })
}

export function windowCannotClose(window: ShellWindow) {
  window.on('close-request', (request) => request.refuse())
}
