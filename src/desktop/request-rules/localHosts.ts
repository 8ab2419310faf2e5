import { judgeAddress } from '@shared/judgeAddress'
import type { Servers } from '@shared/settings'

/** The courseware player gets an origin of its own, and with it no way to this machine's files. */
export const playerOrigin = 'http://player.localhost'

/**
 * Coursewares keep the addresses of these servers' pages. Where they are programs of this machine, their ports change
 * with each start, so pages know them by names that stay.
 */
const lastingNames = { tools: 'http://tools.localhost', activity: 'http://activity.localhost' }

export type NamedServer = keyof typeof lastingNames

/** The address by which pages know the server. */
export function addressForPages(servers: Servers, name: NamedServer): string {
  return judgeAddress(servers[name]).kind === 'this-machine' ? lastingNames[name] : servers[name]
}

/** The servers that pages know by another address than their own, as pairs of that address and theirs. */
export function renamedServers(servers: Servers): [address: string, target: string][] {
  return (Object.keys(lastingNames) as NamedServer[])
    .map((name): [string, string] => [addressForPages(servers, name), servers[name]])
    .filter(([address, target]) => address !== target)
}
