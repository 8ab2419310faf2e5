import type { Served } from '@shared/channels/channelContract'
import { accWsChannel, type LinkCommands, type LinkEvent } from '@shared/channels/rpcLink'
import { serveChannel } from '../channels'
import type { LinkListener, LinkOptions } from '../classroom-link'
import { type AccServer, injectAccServer } from './storage-driver/AccServer'

/** The raw link to the storage driver, for pages that call methods of their own. */
@injectAccServer
export class AccWsService implements Served<LinkCommands> {
  constructor(private readonly server: Pick<AccServer, 'wsClient'>) {
    serveChannel(accWsChannel, this)
  }

  getClient() {
    return this.server.wsClient
  }

  call(method: string, param?: unknown) {
    return this.getClient().call(method, param)
  }

  send(method: string, param?: unknown) {
    this.getClient().send(method, param)
  }

  on(event: LinkEvent, listener: LinkListener) {
    return this.getClient().on(event, listener)
  }

  once(event: LinkEvent, listener: LinkListener) {
    return this.getClient().once(event, listener)
  }

  removeHandler(event: LinkEvent, listener: LinkListener) {
    this.getClient().removeHandler(event, listener)
  }

  async isConnected() {
    return this.getClient().isConnected()
  }

  connected() {
    return this.isConnected()
  }

  async waitConnect() {
    if (!this.getClient().isConnected()) await new Promise<void>((resolve) => this.once('Open', () => resolve()))
  }

  connect() {
    this.getClient().connect()
  }

  updateOptions(options: Partial<LinkOptions>) {
    return this.getClient().updateOptions(options)
  }
}
