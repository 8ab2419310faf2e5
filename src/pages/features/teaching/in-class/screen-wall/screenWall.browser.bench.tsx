import { test } from 'vitest'
import { cdp } from 'vitest/browser'
import { convertToRgba } from '@pages/screen-player/sinks/convertToRgba'
import { cutPlane, frameGeometry } from '@pages/screen-player/sinks/planarFrame'
import { medianMs, report } from '../../../../../../tools/benchmark'
import { openTestWall, point } from './testing/openTestWall'

const tiles = 60

/** Milliseconds of processor time that the page has spent since it opened, whatever else the machine does. */
async function spentMs(...kinds: string[]): Promise<number> {
  await cdp().send('Performance.enable', { timeDomain: 'threadTicks' })
  const { metrics } = await cdp().send('Performance.getMetrics')
  return metrics.filter(({ name }) => kinds.includes(name)).reduce((sum, { value }) => sum + value * 1000, 0)
}
const busyMs = () => spentMs('TaskDuration')
const handlingMs = () => spentMs('ScriptDuration', 'LayoutDuration', 'RecalcStyleDuration')

/** The longest but one of twenty. */
const p95 = (times: number[]) => times.toSorted((a, b) => a - b)[Math.floor(times.length * 0.95)]
const wait = (ms: number) => new Promise((resolve) => setTimeout(resolve, ms))

async function conversionMs() {
  const [width, height, chromaWidth, chromaHeight] = [256, 144, 128, 72]
  const plane = (stride: number, rows: number) => cutPlane(new Uint8Array(stride * rows), 0, stride, stride, rows)
  const frame = {
    format: frameGeometry({ width, height, chromaWidth, chromaHeight }),
    y: plane(width, height),
    u: plane(chromaWidth, chromaHeight),
    v: plane(chromaWidth, chromaHeight),
  }
  const pixels = new Int32Array(width * height)
  return medianMs(200, () => {
    for (let tile = 0; tile < tiles; tile++) convertToRgba(frame, pixels)
  })
}

test('a wall of 60 screens', async (context) => {
  const { update } = await openTestWall(tiles)
  await wait(2000)
  const seconds = 5
  const start = await busyMs()
  await wait(seconds * 1000)
  const figure = (await busyMs()) - start
  const floor = await conversionMs()
  report(context, {
    name: '60 tiles at 1 picture a second',
    figure: figure / seconds / 10,
    floor: floor / 10,
    unit: '% of a core',
  })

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
