import { parseArgs } from 'node:util'
import { runAlone } from '../frame/runAlone'
import { createBoardService } from './boardService'

const { pid, address = 'localhost:0' } = parseArgs({
  options: { pid: { type: 'string' }, address: { type: 'string' } },
}).values

const { hostname: host, port } = new URL(`http://${address}`)
await runAlone(createBoardService(), { host, port: Number(port) })

/** Boards mustn't stay on the screen when the program that opened them is gone. */
if (pid) {
  setInterval(() => {
    try {
      process.kill(Number(pid), 0)
    } catch {
      process.exit(0)
    }
  }, 500).unref()
}
