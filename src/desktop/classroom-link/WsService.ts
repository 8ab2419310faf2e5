/*
 * Holds the link to the classroom service and stands between the student devices and whoever
 * listens. The socket, the calls and the pushes come from the client that it extends; added here
 * are the service's name from the environment and the gate that student messages pass. What the
 * gate turns away is neither logged as a message nor given to listeners, since `judge` comes
 * before both.
 */
import type { Served } from '@shared/channels/channelContract'
import { type LinkCommands, wsChannel } from '@shared/channels/rpcLink'
import { createDecorator } from '@shared/registry'
import type { Settings } from '@shared/settings'
import { serveChannel } from '../channels'
import { injectLogger, type LoggerService } from '../logging'
import { injectSettings } from '../startup/desktopSettings'
import { loadDiscoveryAddon } from './discovery'
import { DiscoveryWebsocketClient } from './DiscoveryWebsocketClient'
import { PortDiscovery } from './PortDiscovery'
import { StudentGate } from './StudentGate'
import type { IncomingMessage } from './WebsocketClient'

/** Pushes what a student device says to the teacher. */
export const fromStudent = 'generic.forward.studentRequest.notify'

/**
 * The one link to the classroom service, the program on this machine that reaches the student devices, the cloud's IoT
 * link and the machine's hardware.
 */
@injectSettings
@injectLogger
export class WsService extends DiscoveryWebsocketClient implements Served<LinkCommands> {
  /**
   * Field initializers run once `super` has returned, so `this.logger` is set here.
   */
  private readonly gate = new StudentGate(this.logger)

  constructor({ discoveryFolder }: Pick<Settings, 'discoveryFolder'>, logger: Pick<LoggerService, 'info' | 'scope'>) {
    // Read when the link is made, not on import, so it can still be set after this module has
    // loaded.
    const name = process.env.NATIVE_WEBSOCKET_SERVICE
    if (!name) throw new Error('NATIVE_WEBSOCKET_SERVICE is not defined')
    super(name, {}, new PortDiscovery(loadDiscoveryAddon(discoveryFolder), logger), logger.scope('wsService'))
    serveChannel(wsChannel, this)
  }

  /**
   * `characters` is the length of the whole frame, not of `param` alone. On `undefined` the frame
   * ends here, though it has already counted as a sign of life.
   */
  protected override judge(message: IncomingMessage, characters: number) {
    if (message.method !== fromStudent) return message
    const param = this.gate.admit(message.param, characters)
    // The copy carries the parsed `data` in place of the pushed one, so listeners and the log get
    // what the gate made of it.
    return param && { ...message, param }
  }

  async connected() {
    return this.isConnected()
  }

  /**
   * Has no time limit: a failed attempt leaves the listener in place, and the first `Open` after
   * it resolves.
   */
  async waitConnect() {
    if (!this.isConnected()) await new Promise<void>((resolve) => this.once('Open', () => resolve()))
  }
}

export const injectWsService = createDecorator(WsService)
