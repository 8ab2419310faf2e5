import type { NetworkInterface } from '@shared/channels/system'
import type { Logger } from '@shared/logger'
import { createSocket, type Socket } from 'node:dgram'
import { once } from 'node:events'
import { networkInterfaces } from 'node:os'
import { setTimeout as wait } from 'node:timers/promises'

const wakePort = 9
const passes = 3

/** The IPv4 networks that this machine is part of. */
export function localNetworks(): NetworkInterface[] {
  return Object.values(networkInterfaces())
    .flatMap((entries) => entries ?? [])
    .filter(({ family, address }) => family !== 'IPv6' && address !== '127.0.0.1')
}

/** Wakes machines that sleep somewhere on the local networks. Networks that can't be reached are left out. */
export async function wakeMachines(macs: string[], networks: NetworkInterface[], logger: Logger, port = wakePort) {
  await Promise.allSettled(networks.map((network) => wakeOnNetwork([...new Set(macs)], network, logger, port)))
}

async function wakeOnNetwork(macs: string[], { address, netmask }: NetworkInterface, logger: Logger, port: number) {
  const broadcast = broadcastAddress(address, netmask)
  const socket = createSocket('udp4')
  logger.info('wakeUp', 'locationIp', address, netmask, 'address', broadcast)
  try {
    socket.bind({ address, port: 0, exclusive: process.platform === 'win32' })
    await once(socket, 'listening')
    socket.setBroadcast(true)
    for (let pass = 0; pass < passes; pass++) {
      await sendAll(socket, macs, { port, broadcast }, logger)
      await wait(500)
    }
    logger.info('wakeUp', 'success')
    await wait(1000)
  } finally {
    socket.close()
  }
}

/** Resolves when every packet is out, or when that takes too long. */
async function sendAll(socket: Socket, macs: string[], to: { port: number; broadcast: string }, logger: Logger) {
  let open = macs.length
  const sends = macs.map(async (mac) => {
    const error = await new Promise((settle) => socket.send(magicPacket(mac), to.port, to.broadcast, settle))
    open--
    if (error) logger.error('wakeUpError', mac, error)
  })
  const late = new AbortController()
  const timeout = wait(1500 * macs.length, undefined, { signal: late.signal }).then(
    () => logger.error('wakeUpTimeout', macs.length, open),
    () => {}, // All were sent in time.
  )
  await Promise.race([Promise.all(sends), timeout])
  late.abort()
}

/** Six bytes 0xFF, then the address sixteen times. */
export function magicPacket(mac: string): Buffer {
  const address = mac.split(':').map((field) => Number.parseInt(field, 16) || 0)
  return Buffer.from([...Array(6).fill(0xff), ...Array(16).fill(address).flat()])
}

export function broadcastAddress(address: string, netmask: string): string {
  const networkBits = (toNumber(netmask) >>> 0).toString(2).padStart(32, '0').lastIndexOf('1') + 1
  const hosts = 2 ** (32 - networkBits) - 1
  const broadcast = (toNumber(address) | hosts) >>> 0
  return [24, 16, 8, 0].map((shift) => (broadcast >>> shift) & 0xff).join('.')
}

function toNumber(address: string) {
  return address.split('.').reduce((number, octet) => (number << 8) | Number(octet), 0)
}
