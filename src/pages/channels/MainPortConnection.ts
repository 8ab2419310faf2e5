import { type ChannelEnvelope, ON_IPC_MAIN_CONNECT, validMessage } from '@shared/channel-envelope'
import type { MainChannelClient } from './MainChannelClient'

/** This page's one connection to the desktop process. What is sent before the port arrives waits and keeps its order. */
export class MainPortConnection {
  private messagePort?: MessagePort
  private pendingEvents: ChannelEnvelope[] = []
  private readonly channels = new Map<string, MainChannelClient>()

  /** Takes the port from the bridge, which posts it to the page's own window; other windows and frames can't. */
  waitForPort(page: Window) {
    page.addEventListener('message', (event) => {
      if (event.source === page && event.data === ON_IPC_MAIN_CONNECT) this.connect(event.ports[0])
    })
  }

  connect(port: MessagePort) {
    this.messagePort = port
    port.onmessage = ({ data }) => this.dispatch(data)
    const pending = this.pendingEvents
    this.pendingEvents = []
    for (const envelope of pending) {
      try {
        port.postMessage(envelope)
      } catch (error) {
        this.channels.get(envelope.channel)?.fail(envelope.uuid, error)
      }
    }
  }

  register(channel: MainChannelClient) {
    this.channels.set(channel.name, channel)
  }

  /** Throws when the envelope holds something that can't be copied, such as a function. */
  send(envelope: ChannelEnvelope) {
    if (this.messagePort) this.messagePort.postMessage(envelope)
    else this.pendingEvents.push(envelope)
  }

  private dispatch(message: unknown) {
    if (validMessage(message)) this.channels.get(message.channel)?.receive(message)
  }
}

export const mainPort = new MainPortConnection()
if (typeof window !== 'undefined') mainPort.waitForPort(window)
