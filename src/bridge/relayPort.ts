import { ON_IPC_MAIN_CONNECT } from '@shared/channel-envelope'
import type { Logger } from '@shared/logger'
import type { PageBridge } from '@shared/page-bridge'

const newerPortWithinMs = 1000
/** So that a page which breaks its connection at once isn't loaded on and on. */
const leastReloadGapMs = 10_000

/**
 * Passes each channel port on to the page once it has loaded, so that its scripts already listen. Too much at once can
 * break the connection while the page goes on: it would wait for answers that are lost, and its buttons would do nothing.
 * So it loads again.
 */
export function relayPort(shell: PageBridge, page: Window, logger: Pick<Logger, 'error'>) {
  let newest: MessagePort | undefined
  const relay = (port: MessagePort) => page.postMessage(ON_IPC_MAIN_CONNECT, '*', [port])

  const loadAgain = (port: MessagePort) => {
    if (port !== newest) return
    logger.error('The connection to the desktop process broke.')
    // The host page stays, as the windows that it has opened could do nothing without it.
    if (page.opener) page.location.reload()
  }

  shell.onPort(ON_IPC_MAIN_CONNECT, (port, ended) => {
    newest = port
    if (page.document.readyState === 'complete') relay(port)
    else page.addEventListener('load', () => relay(port), { once: true })
    void ended.then(() => {
      const waitMs = Math.max(newerPortWithinMs, leastReloadGapMs - performance.now())
      setTimeout(() => loadAgain(port), waitMs)
    })
  })
}
