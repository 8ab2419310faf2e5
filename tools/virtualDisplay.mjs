// Runs a command on a virtual display with a window manager, and ends both with it.
// Usage: node tools/virtualDisplay.mjs COMMAND [ARGUMENTS]
import { spawn } from 'node:child_process'
import { once } from 'node:events'

const [command, ...args] = process.argv.slice(2)

// Nothing stays behind, even when this process is killed.
const start = (command, args, options) => spawn('setpriv', ['--pdeathsig', 'TERM', command, ...args], options)

const display = start('Xvfb', ['-displayfd', '3', '-screen', '0', '1600x900x24', '-nolisten', 'tcp'], {
  stdio: ['ignore', 'ignore', 'ignore', 'pipe'],
})
const [number] = await once(display.stdio[3], 'data')
const env = { ...process.env, DISPLAY: `:${String(number).trim()}` }

const windowManager = start('openbox', [], { env, stdio: 'ignore' })
const program = start(command, args, { env, stdio: 'inherit' })
for (const signal of ['SIGINT', 'SIGTERM', 'SIGHUP']) process.on(signal, () => program.kill(signal))

const [code] = await once(program, 'exit')
windowManager.kill()
display.kill()
process.exit(code ?? 1)
