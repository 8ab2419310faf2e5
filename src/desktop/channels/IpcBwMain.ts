import { type ChannelEnvelope, ON_IPC_MAIN_CONNECT, validMessage } from '@shared/channel-envelope'
import type { PortLike, ShellWindow } from '@shell/types'
import { type BwMainChannel, refuseWithoutController } from './BwMainChannel'

/** All channels of one window, over the one port that its current page has. */
export class IpcBwMain {
  private readonly channels = new Map<string, BwMainChannel>()
  private browserPort?: PortLike

  constructor(private readonly window: ShellWindow) {}

  get id() {
    return this.window.number
  }

  registerChannel(channel: BwMainChannel) {
    this.channels.set(channel.name, channel)
  }

  /** Hands the current page a new port. */
  connect() {
    if (this.window.isDestroyed()) return
    this.browserPort?.close()
    this.browserPort = this.window.connectPort(ON_IPC_MAIN_CONNECT)
    this.browserPort.on('message', (message) => this.dispatch(message))
  }

  /** Before the first page has its port, nobody is there to hear. */
  send(envelope: ChannelEnvelope) {
    this.browserPort?.postMessage(envelope)
  }

  clearAllListen() {
    for (const channel of this.channels.values()) channel.clearAllListen()
  }

  private dispatch(message: unknown) {
    if (!validMessage(message)) return
    const channel = this.channels.get(message.channel)
    if (channel) channel.handelMessage(message)
    else refuseWithoutController(this, message)
  }
}
