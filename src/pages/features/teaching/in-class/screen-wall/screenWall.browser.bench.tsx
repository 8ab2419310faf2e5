import { test } from 'vitest'
import { cdp } from 'vitest/browser'
import { report } from '../../../../../../tools/benchmark'
import { openTestWall, point } from './testing/openTestWall'

const tiles = 60

/** Milliseconds of processor time that the page has spent since it opened, whatever else the machine does. */
async function handlingMs(): Promise<number> {
  await cdp().send('Performance.enable', { timeDomain: 'threadTicks' })
  const { metrics } = await cdp().send('Performance.getMetrics')
  const kinds = ['ScriptDuration', 'LayoutDuration', 'RecalcStyleDuration']
  return metrics.filter(({ name }) => kinds.includes(name)).reduce((sum, { value }) => sum + value * 1000, 0)
}

/** The longest but one of twenty. */
const p95 = (times: number[]) => times.toSorted((a, b) => a - b)[Math.floor(times.length * 0.95)]
const wait = (ms: number) => new Promise((resolve) => setTimeout(resolve, ms))

test('news of one device on a wall of 60', async (context) => {
  const { update } = await openTestWall(tiles)
  await wait(2000)
  async function changeMs(uids: string[]) {
    const times: number[] = []
    for (let turn = 0; turn < 20; turn++) {
      const before = await handlingMs()
      update((device) => (uids.includes(device.clientId) ? { ...device, ip: `10.0.0.${turn}` } : device))
      await wait(30)
      times.push((await handlingMs()) - before)
    }
    return times.sort((a, b) => a - b)[10]
  }
  const everyone = Array.from({ length: tiles }, (_, index) => `${index + 1}`)
  report(context, {
    name: 'one of 60 devices changes',
    figure: await changeMs(['30']),
    floor: (await changeMs(everyone)) / tiles,
    unit: 'ms',
  })
})

test('a drag among 60 tiles', async (context) => {
  await openTestWall(tiles, false)
  await wait(500)
  point('pointerdown', 80, 60)
  const times: number[] = []
  for (let move = 1; move <= 100; move++) {
    const start = await handlingMs()
    point('pointermove', 80 + move * 7, 60 + move * 4)
    await wait(30)
    times.push((await handlingMs()) - start)
  }
  point('pointerup', 780, 460)
  report(context, { name: 'drag among 60 tiles, p95 of a move', figure: p95(times), floor: 1000 / 60, unit: 'ms' })
})
