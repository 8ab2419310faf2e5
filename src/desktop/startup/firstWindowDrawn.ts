import type { Shell } from '@shell/types'
import { setTimeout as wait } from 'node:timers/promises'

/** For a start that opens no window. */
const latestMs = 3000

const untilDrawn = `new Promise((resolve) =>
  new PerformanceObserver((entries) => entries.getEntriesByName('first-contentful-paint').length && resolve())
    .observe({ type: 'paint', buffered: true }))`

/** Resolves when the first window of the host page shows something. What can wait until then makes the start faster. */
export async function firstWindowDrawn(shell: Pick<Shell, 'onChildCreated'>) {
  const drawn = new Promise<void>((resolve) => {
    const off = shell.onChildCreated((window) => {
      off()
      window.on('document-ready', () => void window.eval<void>(untilDrawn).then(resolve, () => resolve()))
    })
  })
  await Promise.race([drawn, wait(latestMs, undefined, { ref: false })])
}
