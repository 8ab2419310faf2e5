import { spawn, type ChildProcess } from 'node:child_process'
import { once } from 'node:events'
import { mkdtemp, readdir, readFile, rm } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { createInterface, type Interface } from 'node:readline'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { startShell } from './testing/startShell.ts'
import { processesOf } from './testing/processesOf.ts'

let profile: string
const started: ChildProcess[] = []

beforeAll(async () => {
  profile = await mkdtemp(join(tmpdir(), 'shell-start-'))
})
afterAll(async () => {
  for (const child of started) child.kill('SIGKILL')
  await rm(profile, { recursive: true, force: true, maxRetries: 20, retryDelay: 100 })
})

function start(...args: string[]): { child: ChildProcess; lines: Interface } {
  const program = join(import.meta.dirname, 'testing/appProcess.ts')
  const child = spawn(process.execPath, ['--import', 'tsx', program, profile, ...args], {
    stdio: ['ignore', 'pipe', 'inherit'],
  })
  started.push(child)
  return { child, lines: createInterface(child.stdout!) }
}

const nextLine = async (lines: Interface) => (await once(lines, 'line'))[0]

test('a second start hands over its arguments and ends; a killed app leaves nothing behind', async () => {
  const first = start()
  expect(await nextLine(first.lines)).toBe('open')

  const second = start('--hidden')
  const told = nextLine(first.lines)
  expect(await once(second.child, 'exit')).toEqual([0, null])
  expect(await told).toBe('started again with --hidden')

  first.child.kill('SIGKILL')
  await expect.poll(() => processesOf(profile)).toEqual([])

  const next = start()
  expect(await nextLine(next.lines)).toBe('open')
  next.child.kill('SIGTERM')
  expect(await once(next.child, 'exit')).toEqual([0, null])
  await expect.poll(() => processesOf(profile)).toEqual([])
})

for (const [what, binary, message] of [
  ['is missing', 'no-such-browser', 'Install it, then try again'],
  ['ends at once', 'false', 'ended right after its start'],
] as const) {
  test(`a browser that ${what} is reported with what to do`, async () => {
    await expect(startShell({}, { binary })).rejects.toThrow(message)
  })
}

test('a browser that dies is started again, with what pages have stored', async () => {
  const { shell, folder, end } = await startShell({ 'index.html': '' })
  const open = async () => {
    const opened = await shell.open({ url: 'index.html' })
    await new Promise<void>((resolve) => opened.on('load-finished', () => resolve()))
    return opened
  }
  const window = await open()
  await window.eval(`localStorage.lesson = '分数'`)
  // The browser writes it down in its own time.
  const records = join(folder, 'profile/browser/Default/Local Storage/leveldb')
  const written = async () => {
    const texts = (await readdir(records)).map((name) => readFile(join(records, name), 'latin1'))
    return (await Promise.all(texts)).some((text) => text.includes('lesson'))
  }
  await expect.poll(written).toBe(true)
  const gone = new Promise((resolve) => shell.on('browser-gone', resolve))
  const browser = (await processesOf(folder)).find(({ command }) => !command.includes('--type='))!
  process.kill(browser.id, 'SIGKILL')
  expect(await gone).toBe(true)
  expect(window.isDestroyed()).toBe(true)
  expect(await (await open()).eval('localStorage.lesson')).toBe('分数')
  await end()
})

test('pages can still save when the app ends', async () => {
  const { shell, end } = await startShell({ 'index.html': '' })
  const window = await shell.open({ url: 'index.html', show: false })
  await new Promise<void>((resolve) => window.on('load-finished', () => resolve()))
  const saved: unknown[] = []
  shell.ipc.on('save', (_, text) => saved.push(text))
  await window.eval(`addEventListener('pagehide', () => __shell.send('save', '分数')), __shell.send('save', '加法')`)
  await expect.poll(() => saved).toEqual(['加法'])
  await end()
  expect(saved).toEqual(['加法', '分数'])
})
