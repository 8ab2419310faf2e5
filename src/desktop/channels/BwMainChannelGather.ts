import type { BwMainChannel } from './BwMainChannel'
import type { Controller } from './Controller'

/** One channel name across all windows, those opened later included. */
export class BwMainChannelGather {
  private controller?: Controller
  private readonly channels = new Set<BwMainChannel>()

  constructor(readonly name: string) {}

  registerController(controller: Controller): this {
    this.controller = controller
    for (const channel of this.channels) channel.registerController(controller)
    return this
  }

  addChannel(channel: BwMainChannel) {
    if (this.controller) channel.registerController(this.controller)
    this.channels.add(channel)
  }

  removeChannel(channel: BwMainChannel) {
    this.channels.delete(channel)
  }
}
