import { spawn } from 'node:child_process'
import { once } from 'node:events'
import { mkdtemp, rm } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import type { Readable, Writable } from 'node:stream'
import { setTimeout as pause } from 'node:timers/promises'
import { test } from 'vitest'
import { report } from '../../tools/benchmark'
import { ControlLink, type Session } from '@shell/control/ControlLink'
import { startDisplay } from '@shell/testing/startDisplay'
import { clientFolder } from './testing/startClient'

const page = '<!doctype html><h1>Lesson</h1>'
const painted = 'new Promise((resolve) => requestAnimationFrame(() => requestAnimationFrame(() => resolve(true))))'

/** A browser with one window and nothing else, until the window is painted. */
async function msToBlankWindow() {
  const begin = performance.now()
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
  const time = performance.now() - begin
  link.browser.tell('Browser.close')
  await once(child, 'exit')
  await rm(folder, { recursive: true, force: true, maxRetries: 5 })
  return time
}

type Client = Awaited<ReturnType<typeof clientFolder>>

/** The client as `./start` runs it, until the teacher sees where to sign in. */
async function msToSignIn({ start }: Client) {
  const begin = Date.now()
  const client = await start()
  for (;;) {
    // Longer than the start takes: whoever looks on slows it down.
    await pause(3000)
    const browser = await client.connect()
    const pages = browser?.contexts().flatMap((context) => context.pages()) ?? []
    const firstPicture = await pages
      .find((page) => page.url().includes('#/login'))
      ?.evaluate<number | undefined>(
        `performance.timeOrigin + performance.getEntriesByName('first-contentful-paint')[0]?.startTime`,
      )
    await browser?.close()
    if (!firstPicture) continue
    await client.end()
    return firstPicture - begin
  }
}

const median = (times: number[]) => times.sort((a, b) => a - b)[times.length >> 1]

test('the client, from its start to the sign-in window', { timeout: 300_000 }, async (context) => {
  const display = await startDisplay()
  const folder = await clientFolder()
  // Builds what has changed.
  await msToSignIn(folder)
  const blank: number[] = []
  const client: number[] = []
  // By turns, so that other work on the machine slows both alike.
  for (let round = 0; round < 5; round++) {
    blank.push(await msToBlankWindow())
    client.push(await msToSignIn(folder))
  }
  report(context, { name: 'start to sign-in window', figure: median(client), floor: median(blank), unit: 'ms' })
  await display.end()
  await folder.remove()
})
