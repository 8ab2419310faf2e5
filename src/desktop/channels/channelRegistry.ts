import type { ChannelContract, Served } from '@shared/channels/channelContract'
import type { ShellWindow } from '@shell/types'
import { BwMainChannel } from './BwMainChannel'
import { BwMainChannelGather } from './BwMainChannelGather'
import { controllerOf } from './Controller'
import { IpcBwMain } from './IpcBwMain'

/** Gives every window every registered channel, whichever comes first. */
export class ChannelRegistry {
  private readonly gathers = new Map<string, BwMainChannelGather>()
  private readonly endpoints = new Map<ShellWindow, IpcBwMain>()

  registerBwMainChannel(name: string): BwMainChannelGather {
    const known = this.gathers.get(name)
    if (known) return known
    const gather = new BwMainChannelGather(name)
    this.gathers.set(name, gather)
    for (const window of this.endpoints.keys()) this.join(gather, window)
    return gather
  }

  /** One channel in one window only. */
  createBwMainChannel(name: string, window: ShellWindow): BwMainChannel {
    return new BwMainChannel(name, this.endpointOf(window))
  }

  registerAllChannel(window: ShellWindow) {
    for (const gather of this.gathers.values()) this.join(gather, window)
  }

  /** Ends every subscription of the window's page. */
  clearAllListen(window: ShellWindow) {
    this.endpoints.get(window)?.clearAllListen()
  }

  private join(gather: BwMainChannelGather, window: ShellWindow) {
    const channel = this.createBwMainChannel(gather.name, window)
    gather.addChannel(channel)
    window.on('closed', () => gather.removeChannel(channel))
  }

  private endpointOf(window: ShellWindow): IpcBwMain {
    const known = this.endpoints.get(window)
    if (known) return known
    const endpoint = new IpcBwMain(window)
    this.endpoints.set(window, endpoint)
    window.on('closed', () => {
      endpoint.clearAllListen()
      this.endpoints.delete(window)
    })
    return endpoint
  }
}

/** The channels of this process. */
export const ipc = new ChannelRegistry()

/** Makes a service answer a channel. Services do this once, in their constructor: `serveChannel(wsChannel, this)`. */
export function serveChannel<Commands extends object>(contract: ChannelContract<Commands>, service: Served<Commands>) {
  ipc.registerBwMainChannel(contract.name).registerController(controllerOf(contract, service))
}
