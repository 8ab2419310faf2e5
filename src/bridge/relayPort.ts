import { ON_IPC_MAIN_CONNECT } from '@shared/channel-envelope'
import type { PageBridge } from '@shared/page-bridge'

/** Passes each channel port on to the page once it has loaded, so that its scripts already listen. */
export function relayPort(shell: PageBridge, page: Window) {
  const relay = (port: MessagePort) => page.postMessage(ON_IPC_MAIN_CONNECT, '*', [port])
  shell.onPort(ON_IPC_MAIN_CONNECT, (port) => {
    if (page.document.readyState === 'complete') relay(port)
    else page.addEventListener('load', () => relay(port), { once: true })
  })
}
