import { spawn } from 'node:child_process'
import { createInterface } from 'node:readline'
import { fileURLToPath } from 'node:url'
import type { LoggedRequest, PlannedAnswer } from './frame/control'
import type { StandIn } from './frame/standIn'

export interface RunningStandIn {
  port: number
  url: string
  /** Plans answers for single endpoints and merges the program's own state. */
  set(state: { answers?: Record<string, PlannedAnswer | PlannedAnswer[]>; [name: string]: unknown }): Promise<void>
  /** All requests so far, or those of one endpoint. */
  log(endpoint?: string): Promise<LoggedRequest[]>
  post(path: string, body: unknown): Promise<any>
  close(): Promise<void>
}

/** Starts a program inside the test's own process, on a free port. */
export async function startStandIn(standIn: StandIn, address?: { port: number }): Promise<RunningStandIn> {
  const { port, url } = await standIn.listen(address)
  return { port, url, ...controlOf(url), close: () => standIn.close() }
}

/** Starts a program as a child process, as the client does; `signal` ends it the hard way. */
export async function startStandInProcess(
  name: string,
  { args = [], env = {} }: { args?: string[]; env?: Record<string, string> } = {},
): Promise<RunningStandIn & { pid: number; kill(signal: NodeJS.Signals): Promise<void> }> {
  const main = fileURLToPath(new URL(`./${name}/main.ts`, import.meta.url))
  const child = spawn(process.execPath, ['--import', 'tsx', main, ...args], {
    env: { ...process.env, ...env },
    stdio: ['pipe', 'pipe', 'inherit'],
  })
  const ended = new Promise<void>((resolve) => child.once('exit', () => resolve()))
  const line = await new Promise<string>((resolve, reject) => {
    createInterface(child.stdout).once('line', resolve)
    child.once('exit', (code) => reject(new Error(`${name} ended with code ${code} before it was ready`)))
  })
  const { port, url } = JSON.parse(line)
  return {
    port,
    url,
    pid: child.pid!,
    ...controlOf(url),
    close: () => (child.stdin.end(), ended),
    kill: (signal) => (child.kill(signal), ended),
  }
}

function controlOf(url: string) {
  const post = async (path: string, body: unknown) => {
    const response = await fetch(url + path, { method: 'POST', body: JSON.stringify(body) })
    if (!response.ok) throw new Error(`${path} answered ${response.status}: ${await response.text()}`)
    return response.json()
  }
  return {
    post,
    set: async (state: object) => void (await post('/control/set', state)),
    log: async (endpoint?: string) => {
      const log = (await (await fetch(`${url}/control/log`)).json()) as LoggedRequest[]
      return endpoint ? log.filter((entry) => entry.endpoint === endpoint) : log
    },
  }
}
