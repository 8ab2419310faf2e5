import { spawn, type ChildProcess, type SpawnOptions } from 'node:child_process'
import { once } from 'node:events'
import type { Readable } from 'node:stream'

/** A screen of its own with a window manager, for what only a real desktop shows. Sets DISPLAY until `end`. */
export async function startDisplay({ width = 1600, height = 900 } = {}) {
  const { server, display } = await startServer(['-screen', '0', `${width}x${height}x24`])
  const manager = start('openbox', [], { stdio: 'ignore', env: { ...process.env, DISPLAY: display } })
  await once(manager, 'spawn')

  const before = process.env.DISPLAY
  process.env.DISPLAY = display
  return {
    display,
    async end() {
      if (before === undefined) delete process.env.DISPLAY
      else process.env.DISPLAY = before
      await stop(manager)
      await stop(server)
    },
  }
}

/** Nothing stays behind, even when the tests are killed. */
const start = (command: string, args: string[], options: SpawnOptions) =>
  spawn('setpriv', ['--pdeathsig', 'TERM', command, ...args], options)

/** Of two servers that start at once and want the same number, one ends; it is started again. */
async function startServer(options: string[], tries = 5): Promise<{ server: ChildProcess; display: string }> {
  const server = start('Xvfb', ['-displayfd', '3', ...options, '-nolisten', 'tcp', '-noreset'], {
    stdio: ['ignore', 'ignore', 'ignore', 'pipe'],
  })
  const number = once(server.stdio[3] as Readable, 'data').then(String)
  const isGone = once(server, 'exit').then(() => undefined)
  const answer = await Promise.race([number, isGone])
  if (answer) return { server, display: `:${answer.trim()}` }
  if (tries === 1) throw new Error('Xvfb ends as soon as it is started.')
  return startServer(options, tries - 1)
}

async function stop(child: ChildProcess) {
  if (child.exitCode !== null || child.signalCode) return
  child.kill()
  await once(child, 'exit')
}
