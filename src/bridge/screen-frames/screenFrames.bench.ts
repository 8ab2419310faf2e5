import { serveScreenFrames } from '@desktop/screen-frames/serveScreenFrames'
import { startPages } from '@desktop/testing/startPages'
import type { ShellWindow } from '@shell/types'
import { readdirSync, readFileSync } from 'node:fs'
import { once } from 'node:events'
import { createServer, type AddressInfo } from 'node:net'
import { setTimeout as wait } from 'node:timers/promises'
import { afterAll, beforeAll, test } from 'vitest'
import { FrameSources } from '../../../standins/classroom/frameSources'
import { report } from '../../../tools/benchmark'

const seconds = 5
const bigFrame = (1920 * 1080 * 3) / 2

const script = `
  /** Looks at every source on each animation frame, as the screen wall does, and notes when a picture is new. */
  window.watchScreens = (names) => {
    const seen = names.map(() => ({ frame: undefined, at: performance.now(), count: 0, longestGapMs: 0 }))
    for (const name of names) screenSharing.start(name, { width: 0, height: 0 })
    const look = (now) => {
      for (const [index, name] of names.entries()) {
        const source = seen[index]
        const frame = screenSharing.refresh(name)
        if (!frame || frame === source.frame) continue
        if (source.count++ > 0) source.longestGapMs = Math.max(source.longestGapMs, now - source.at)
        Object.assign(source, { frame, at: now })
      }
      requestAnimationFrame(look)
    }
    look(performance.now())
    window.seen = seen
  }
  window.drain = async () => { (await __shell.port('bench-bytes')).onmessage = () => {} }
`

let pages: Awaited<ReturnType<typeof startPages>>
beforeAll(async () => void (pages = await startPages(script)))
afterAll(() => pages.end())

/** Processor time of this process and all below it, in seconds. */
function processorTime() {
  const processes = readdirSync('/proc').flatMap((pid) => {
    try {
      const [, fields] = readFileSync(`/proc/${Number(pid)}/stat`, 'utf8').split(/\) /)
      const [, parent, ...rest] = fields.split(' ')
      return [{ pid: Number(pid), parent: Number(parent), seconds: (Number(rest[9]) + Number(rest[10])) / 100 }]
    } catch {
      return [] // Not a process, or one that has just ended.
    }
  })
  const timeOf = (pid: number): number =>
    processes
      .filter((each) => each.parent === pid)
      .reduce((sum, child) => sum + timeOf(child.pid), processes.find((each) => each.pid === pid)?.seconds ?? 0)
  return timeOf(process.pid)
}

/** Share of one core that everything needs while it runs. */
async function load() {
  await wait(1000)
  const start = processorTime()
  await wait(seconds * 1000)
  return ((processorTime() - start) / seconds) * 100
}

test('screen wall', async (context) => {
  const page: ShellWindow = await pages.open('mix-window-main')

  let port: { postMessage(value: unknown): void; buffered: number; close(): void } | undefined
  pages.shell.onPort('bench-bytes', (opened) => (port = opened))
  await page.eval('drain()')
  const bytes = new Uint8Array(bigFrame)
  const timer = setInterval(() => port && port.buffered === 0 && port.postMessage(bytes), 1000 / 30)
  const floor = await load()
  clearInterval(timer)
  port!.close()

  const sources = new FrameSources()
  // Frames of a port where nobody listens are taken for left-overs.
  const owner = createServer().listen(0, '127.0.0.1')
  await once(owner, 'listening')
  sources.port = (owner.address() as AddressInfo).port
  const tiles = Array.from({ length: 60 }, (_, index) =>
    sources.start('mon', `bench-${index}`, { width: 256, height: 144, fps: 1 }, index),
  )
  const full = sources.start('pre', 'bench', { width: 1920, height: 1080, fps: 30 }, 0)
  try {
    serveScreenFrames(pages.shell)
    await page.eval(`watchScreens(${JSON.stringify([...tiles, full])})`)
    const figure = await load()
    report(context, { name: '60 tiles and a full screen, processor', figure, floor, unit: '% of a core' })

    const seen = await page.eval<{ count: number; longestGapMs: number }[]>(
      'seen.map(({ count, longestGapMs }) => ({ count, longestGapMs }))',
    )
    const tileGap = Math.max(...seen.slice(0, -1).map(({ longestGapMs }) => longestGapMs))
    report(context, { name: 'longest wait for a new tile', figure: tileGap, floor: 1000, unit: 'ms' })
    report(context, {
      name: 'longest wait on the full screen',
      figure: seen.at(-1)!.longestGapMs,
      floor: 1000 / 30,
      unit: 'ms',
    })
  } finally {
    sources.stopAll()
    owner.close()
  }
})
