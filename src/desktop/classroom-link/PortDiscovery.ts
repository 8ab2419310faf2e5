import type { Logger } from '@shared/logger'
import { setTimeout as wait } from 'node:timers/promises'
import type { DiscoveryAddon } from './discovery'

const usualPort = 12376
const lookupEveryMs = 500
const mostLookups = 9

/** Finds the port of a local service by the service's name. */
export class PortDiscovery {
  constructor(
    private readonly addon: DiscoveryAddon | undefined,
    private readonly logger: Pick<Logger, 'info'>,
  ) {}

  getNativePort(name: string): number | undefined {
    if (!this.addon) return usualPort
    try {
      return this.addon.FindNode(name)?.port
    } catch {
      return usualPort
    }
  }

  /** Looks again and again, for 4 s. Nothing comes of it when the port is known at once or never found. */
  async getNativePortInterval(name: string): Promise<number | undefined> {
    for (let lookup = 0; lookup < mostLookups; lookup++) {
      if (lookup > 0) await wait(lookupEveryMs)
      const port = this.getNativePort(name)
      this.logger.info('getNativePortInterval time ==>>>', lookup)
      if (port) return lookup > 0 ? port : undefined
    }
  }

  onNativePort(name: string, callback: (port: number) => void) {
    this.addon?.RegisterDiscover(name, ({ port }) => callback(port))
  }
}
