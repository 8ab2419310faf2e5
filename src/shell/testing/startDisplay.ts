import { spawn, type ChildProcess } from 'node:child_process'
import { once } from 'node:events'
import type { Readable } from 'node:stream'

/** A screen of its own with a window manager, for what only a real desktop shows. Sets DISPLAY until `end`. */
export async function startDisplay({ width = 1600, height = 900 } = {}) {
  const server = spawn('Xvfb', ['-displayfd', '3', '-screen', '0', `${width}x${height}x24`, '-nolisten', 'tcp'], {
    stdio: ['ignore', 'ignore', 'ignore', 'pipe'],
  })
  const [number] = await once(server.stdio[3] as Readable, 'data')
  const display = `:${String(number).trim()}`
  const manager = spawn('openbox', { stdio: 'ignore', env: { ...process.env, DISPLAY: display } })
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

async function stop(child: ChildProcess) {
  if (child.exitCode !== null || child.signalCode) return
  child.kill()
  await once(child, 'exit')
}
