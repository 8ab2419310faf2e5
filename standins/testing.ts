import { spawn } from 'node:child_process'
import { randomUUID } from 'node:crypto'
import { EventEmitter, once } from 'node:events'
import { createInterface } from 'node:readline'
import { fileURLToPath } from 'node:url'
import WebSocket from 'ws'
import type { LoggedRequest, PlannedAnswer } from './frame/control'
import type { StandIn } from './frame/standIn'
import type { TroubleKind } from './frame/trouble'

export interface RunningStandIn {
  port: number
  url: string
  /** Plans answers for single endpoints and merges the program's own state. */
  set(state: { answers?: Record<string, PlannedAnswer | PlannedAnswer[]>; [name: string]: unknown }): Promise<void>
  /** Everything goes wrong in the same way, or only what fits the pattern `only`, until all is `well` again. */
  trouble(kind: TroubleKind | 'well', only?: string): Promise<void>
  /** All requests so far, or those of one endpoint. */
  log(endpoint?: string): Promise<LoggedRequest[]>
  post(path: string, body: unknown): Promise<any>
  close(): Promise<void>
}

/** Starts a program inside the test's own process, on a free port. */
export async function startStandIn(standIn: StandIn, address?: { port: number }): Promise<RunningStandIn> {
  standIn.isOpenToAll = true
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
    trouble: async (kind: TroubleKind | 'well', only = '') =>
      void (await post(`/control/trouble/${kind}?only=${encodeURIComponent(only)}`, {})),
    log: async (endpoint?: string) => {
      const log = (await (await fetch(`${url}/control/log`)).json()) as LoggedRequest[]
      return endpoint ? log.filter((entry) => entry.endpoint === endpoint) : log
    },
  }
}

/** A bare client of a program's message socket: calls by name, and waits for what is pushed. */
export async function connectRpc(address: string, headers: Record<string, string> = {}) {
  const socket = new WebSocket(address, { headers })
  const pushes: { method: string; param: any; [name: string]: unknown }[] = []
  const waiting = new Map<string, (reply: any) => void>()
  const news = new EventEmitter()
  socket.on('message', (data) => {
    const message = JSON.parse(String(data))
    const settle = waiting.get(message.messageId)
    if (settle) return settle(message)
    pushes.push(message)
    news.emit('push')
  })
  await once(socket, 'open')

  return {
    socket,
    /** The whole reply. */
    async ask(method: string, param: unknown = null): Promise<{ code: string; message: string; data: any }> {
      const messageId = randomUUID()
      const reply = new Promise<any>((resolve) => waiting.set(messageId, resolve))
      socket.send(JSON.stringify({ method, param, messageId, traceId: messageId }))
      return reply
    },
    async call(method: string, param: unknown = null) {
      const reply = await this.ask(method, param)
      if (reply.code !== '000000') throw new Error(`${method}: ${reply.code} ${reply.message}`)
      return reply.data
    },
    /** Takes the first push of that method which fits, waiting for it when it hasn't come yet. */
    async pushed(method: string, fits: (param: any) => boolean = () => true) {
      for (;;) {
        const index = pushes.findIndex((push) => push.method === method && fits(push.param))
        if (index >= 0) return pushes.splice(index, 1)[0]
        await once(news, 'push')
      }
    },
  }
}
