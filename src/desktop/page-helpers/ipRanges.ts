import type { IpRange } from '@shared/exposed'
import type { networkInterfaces } from 'node:os'

/** The addresses that devices may have in each IPv4 network of this machine. */
export function getIpRange(interfaces: ReturnType<typeof networkInterfaces>): IpRange[] {
  return Object.values(interfaces)
    .flatMap((addresses = []) => addresses)
    .filter(({ family, internal }) => family === 'IPv4' && !internal)
    .map(({ address, netmask }) => {
      const mask = netmask.split('.').map(Number)
      const own = address.split('.').map(Number)
      const start = own.map((octet, index) => octet & mask[index])
      const end = own.map((octet, index) => octet | (~mask[index] & 255))
      // The first and the last address of a network belong to no device.
      if (start[3] === 0) start[3] = 1
      if (end[3] === 255) end[3] = 254
      return [start.join('.'), end.join('.'), address, netmask]
    })
}
