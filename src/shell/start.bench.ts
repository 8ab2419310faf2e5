import { spawn } from 'node:child_process'
import { mkdtemp, rm } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import type { Readable, Writable } from 'node:stream'
import { test } from 'vitest'
import { report } from '../../tools/benchmark.ts'
import { ControlLink, type Session } from './control/ControlLink.ts'
import { startDisplay } from './testing/startDisplay.ts'
import { startShell } from './testing/startShell.ts'

const page = '<!doctype html><h1>Lesson</h1>'
const painted = 'new Promise((resolve) => requestAnimationFrame(() => requestAnimationFrame(() => resolve(true))))'

/** A browser with one window and nothing else, until the window is painted. */
async function startBlankBrowser() {
  const folder = await mkdtemp(join(tmpdir(), 'blank-'))
  const child = spawn(
    'chromium',
    [
      `--user-data-dir=${folder}`,
      '--remote-debugging-pipe',
      '--no-first-run',
      ...(process.getuid?.() === 0 ? ['--no-sandbox', '--test-type'] : []),
      `--app=data:text/html,${page}`,
    ],
    { stdio: ['ignore', 'ignore', 'ignore', 'pipe', 'pipe'] },
  )
  const link = new ControlLink(child.stdio[3] as Writable, child.stdio[4] as Readable)
  const attached = new Promise<Session>((resolve) =>
    link.browser.on('Target.attachedToTarget', ({ sessionId }) => resolve(link.session(sessionId))),
  )
  link.browser.tell('Target.setAutoAttach', { autoAttach: true, waitForDebuggerOnStart: false, flatten: true })
  const session = await attached
  const loaded = new Promise<void>((resolve) => session.on('Page.loadEventFired', () => resolve()))
  session.tell('Page.enable')
  const { result } = await session.send('Runtime.evaluate', { expression: `document.querySelector('h1') !== null` })
  if (!result.value) await loaded
  await session.send('Runtime.evaluate', { expression: painted, awaitPromise: true })
  return async () => {
    link.browser.tell('Browser.close')
    await new Promise((resolve) => child.once('exit', resolve))
    await rm(folder, { recursive: true, force: true, maxRetries: 5 })
  }
}

async function startOurs() {
  const { shell, end } = await startShell({ 'index.html': page }, { headless: false })
  const window = await shell.open({ url: 'index.html' })
  await new Promise<void>((resolve) => window.on('load-finished', resolve))
  await window.eval(painted)
  return end
}

async function msOf(start: () => Promise<() => Promise<void>>) {
  const begin = performance.now()
  const end = await start()
  const time = performance.now() - begin
  await end()
  return time
}

const median = (times: number[]) => times.sort((a, b) => a - b)[times.length >> 1]

test('first window', { timeout: 120_000 }, async (context) => {
  const display = await startDisplay()
  const blank: number[] = []
  const ours: number[] = []
  // By turns, so that other work on the machine slows both alike.
  for (let round = 0; round < 5; round++) {
    blank.push(await msOf(startBlankBrowser))
    ours.push(await msOf(startOurs))
  }
  report(context, { name: 'start to first window', figure: median(ours), floor: median(blank), unit: 'ms' })
  await display.end()
})
