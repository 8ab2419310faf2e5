import { ScopedLogger } from '@shared/logger'
import { createSocket } from 'node:dgram'
import { once } from 'node:events'
import { expect, test } from 'vitest'
import { broadcastAddress, magicPacket, wakeMachines } from './wakeOnLan'

for (const [address, netmask, expected] of [
  ['192.168.1.23', '255.255.255.0', '192.168.1.255'],
  ['10.2.3.4', '255.255.240.0', '10.2.15.255'],
  ['10.2.3.4', '255.255.255.255', '10.2.3.4'],
  ['10.2.3.4', '0.0.0.0', '255.255.255.255'],
] as const) {
  test(`${address} with ${netmask} broadcasts to ${expected}`, () => {
    expect(broadcastAddress(address, netmask)).toBe(expected)
  })
}

test('each machine is woken three times on each network', async () => {
  const receiver = createSocket('udp4')
  receiver.bind(0, '127.0.0.1')
  await once(receiver, 'listening')
  const received: string[] = []
  receiver.on('message', (packet) => received.push(packet.toString('hex')))

  const macs = ['01:23:45:67:89:ab', '01:23:45:67:89:AC', '01:23:45:67:89:ab']
  const networks = ['127.0.0.1', '203.0.113.1'].map((address) => ({
    address,
    netmask: '255.255.255.255',
    family: 'IPv4',
  }))
  const done = wakeMachines(macs, networks, new ScopedLogger(() => {}, 'app'), receiver.address().port)
  await expect.poll(() => received.length).toBe(6)
  expect(received[0]).toBe('ff'.repeat(6) + '0123456789ab'.repeat(16))
  expect(received).toEqual(
    Array(3)
      .fill([magicPacket(macs[0]), magicPacket(macs[1])].map((packet) => packet.toString('hex')))
      .flat(),
  )
  await done
  receiver.close()
})
