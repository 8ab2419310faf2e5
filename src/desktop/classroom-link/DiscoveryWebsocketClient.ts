import type { Logger } from '@shared/logger'
import type { PortDiscovery } from './PortDiscovery'
import { type LinkOptions, WebsocketClient } from './WebsocketClient'

/** A link that follows its service from port to port. */
export class DiscoveryWebsocketClient extends WebsocketClient {
  private port: number

  constructor(name: string, options: Partial<LinkOptions>, discovery: PortDiscovery, logger: Logger) {
    const port = discovery.getNativePort(name) ?? 0
    super(addressOf(port), options, logger)
    this.port = port
    this.connect()

    discovery.onNativePort(name, (found) => {
      if (found && found !== this.port) this.updateConnectInfo(found)
    })
    void discovery.getNativePortInterval(name).then((found) => found && this.updateConnectInfo(found))
  }

  updateConnectInfo(port: number) {
    this.port = port
    this.reconnect(addressOf(port))
  }
}

function addressOf(port: number) {
  return port ? `ws://127.0.0.1:${port}/signal` : ''
}
