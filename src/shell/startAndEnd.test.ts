import { spawn, type ChildProcess } from 'node:child_process'
import { once } from 'node:events'
import { mkdtemp, readdir, readFile, rm } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { createInterface, type Interface } from 'node:readline'
import { afterAll, beforeAll, expect, test } from 'vitest'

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

/** Processes that have the profile among their arguments. */
async function running(): Promise<string[]> {
  const ids = (await readdir('/proc')).filter((name) => /^\d+$/.test(name))
  const commands = await Promise.all(ids.map((id) => readFile(`/proc/${id}/cmdline`, 'utf8').catch(() => '')))
  return commands.filter((command) => command.includes(profile))
}

// Three processes and two browsers one after the other take their time on a busy machine.
test(
  'a second start hands over its arguments and ends; a killed app leaves nothing behind',
  { timeout: 60_000 },
  async () => {
    const first = start()
    expect(await nextLine(first.lines)).toBe('open')

    const second = start('--hidden')
    const told = nextLine(first.lines)
    expect(await once(second.child, 'exit')).toEqual([0, null])
    expect(await told).toBe('started again with --hidden')

    first.child.kill('SIGKILL')
    await expect.poll(running, { timeout: 5000 }).toEqual([])

    const next = start()
    expect(await nextLine(next.lines)).toBe('open')
    next.child.kill('SIGTERM')
    expect(await once(next.child, 'exit')).toEqual([0, null])
    expect(await running()).toEqual([])
  },
)
