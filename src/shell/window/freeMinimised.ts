import { setTimeout as pause } from 'node:timers/promises'
import type { Session } from '../control/ControlLink.ts'

const answersWithinMs = 1000

/**
 * Rarely a window is minimised just when its page hands over what it has drawn. The browser then doesn't take it, and
 * the page waits, with all others of its process, until the window is restored. Asked for a picture, the browser takes it.
 */
export async function freeMinimised(page: Pick<Session, 'send' | 'tell'>) {
  const answer = page.send('Runtime.evaluate', { expression: '0' }).then(
    () => true,
    () => true, // It is closed by now.
  )
  const isFree = await Promise.race([answer, pause(answersWithinMs, false, { ref: false })])
  if (!isFree) page.tell('Page.captureScreenshot')
}
