import { test } from 'vitest'
import { medianMs, report } from '../../../tools/benchmark'
import { centreFrames, clientFrames } from '.'

test('frame codec, 40 KB request, both ways', async (context) => {
  const data = new Uint8Array(40_000).fill(65)
  const rounds = 100
  const roundTrips = await medianMs(50, () => {
    for (let round = 0; round < rounds; round++) {
      centreFrames.decode(clientFrames.encode('CALL', round, { traceid: 'trace', topic: 'im/data', data }))
    }
  })
  const copies = await medianMs(50, () => {
    for (let round = 0; round < rounds; round++) data.slice()
  })
  const megabytesPerSecond = (ms: number) => (data.length * rounds) / 1e3 / ms
  report(context, {
    name: 'message packets',
    figure: megabytesPerSecond(roundTrips),
    floor: megabytesPerSecond(copies),
    unit: 'MB/s',
  })
})
