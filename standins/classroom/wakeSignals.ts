import { createSocket } from 'node:dgram'

const wakePort = 9

/**
 * Hears which machines are switched on over the network: each signal is six bytes 0xFF and the address of a network card,
 * many times. Systems that keep the port for themselves leave the devices asleep.
 */
export function listenForWakeSignals(onWake: (mac: string) => void) {
  const ended = new AbortController()
  const socket = createSocket({ type: 'udp4', reuseAddr: true, signal: ended.signal })
  socket.on('error', () => ended.abort())
  socket.on('message', (signal) =>
    onWake(
      signal
        .subarray(6, 12)
        .toString('hex')
        .replace(/..(?!$)/g, '$&:'),
    ),
  )
  socket.bind(wakePort)
  return () => ended.abort()
}
