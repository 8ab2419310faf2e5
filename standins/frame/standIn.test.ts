/*
 * Starts a small sample program before each test and talks to it as a caller would, with fetch and
 * WebSocket clients. A test first plans answers or sets a trouble, then checks what callers get,
 * so the order of its steps matters: plans are used up request by request, and a trouble lasts
 * until another replaces it. The last test runs a program in a child process instead.
 */
import { spawn } from 'node:child_process'
import { once } from 'node:events'
import { pipeline } from 'node:stream/promises'
import { setTimeout as wait } from 'node:timers/promises'
import { fileURLToPath } from 'node:url'
import { afterEach, beforeEach, expect, test } from 'vitest'
import WebSocket from 'ws'
import { type RunningStandIn, startStandIn } from '../testing'
import { Control } from './control'
import { RpcService } from './rpcSocket'
import { StandIn } from './standIn'

let program: RunningStandIn

/** A second long. */
async function* film() {
  // 20 parts of 1000 bytes, 50 ms apart, leave time to cause trouble midway and add up to the
  // 20,000 bytes expected later.
  for (let part = 0; part < 20; part++) {
    await wait(50)
    yield Buffer.alloc(1000)
  }
}

beforeEach(async () => {
  const control = new Control()
  const service = new RpcService({ 'a.double': (param) => param * 2 }, control)
  const standIn = new StandIn(
    {
      name: 'sample',
      routes: {
        'GET /rooms/:room/seats': ({ params, query }) => ({ room: params.room, row: query.row }),
        'GET /film': ({ response }) => pipeline(film(), response),
      },
      sockets: { '/signal': service.connect },
    },
    control,
  )
  program = await startStandIn(standIn)
})
afterEach(() => program.close())

/**
 * Plans and log name the path as sent, with `r%201`; only the route's parameter is decoded, to `r
 * 1`.
 */
const seats = () => fetch(`${program.url}/rooms/r%201/seats?row=2`)

test('a planned answer is given once, then the real one again', async () => {
  await program.set({ answers: { 'GET /rooms/r%201/seats': { status: 503, code: '9', message: 'full' } } })
  const planned = await seats()
  expect([planned.status, await planned.json()]).toEqual([503, { code: '9', message: 'full', data: null }])
  expect(await (await seats()).json()).toEqual({ room: 'r 1', row: '2' })
  expect(await program.log('GET /rooms/r%201/seats')).toHaveLength(2)
})

test('a dropped line ends the request without an answer; a delay only holds it back', async () => {
  await program.set({ answers: { 'GET /rooms/r%201/seats': [{ drop: true }, { delayMs: 120 }] } })
  await expect(seats()).rejects.toThrow()
  const start = performance.now()
  expect(await (await seats()).json()).toEqual({ room: 'r 1', row: '2' })
  // Leaves 10 ms of slack below the planned 120.
  expect(performance.now() - start).toBeGreaterThan(110)
})

test('messages over a socket are answered by id, failed on request, and the line can drop', async () => {
  // The empty plan uses up a turn without changing the answer, so the second call gets the real 4
  // * 2 = 8.
  await program.set({ answers: { 'a.double': [{ code: '7', message: 'no' }, {}, { drop: true }] } })
  const socket = new WebSocket(`${program.url}/signal`)
  await once(socket, 'open')
  // Takes the next message whatever its id, so calls must follow one another.
  const call = async (method: string) => {
    socket.send(JSON.stringify({ method, param: 4, messageId: 'm', traceId: 't' }))
    return JSON.parse(String((await once(socket, 'message'))[0]))
  }
  expect(await call('a.double')).toEqual({ messageId: 'm', code: '7', message: 'no', data: null })
  expect(await call('a.double')).toMatchObject({ code: '000000', data: 8 })
  // Every object inherits a `constructor`; it must count as unknown rather than be called as a
  // method.
  expect(await call('constructor')).toMatchObject({ code: '999999' })
  socket.send(JSON.stringify({ method: 'a.double', messageId: 'm' }))
  await once(socket, 'close')
})

test('a troubled program answers everything badly until it is well again', async () => {
  // Compared as text, because the cut answer can't be parsed as JSON.
  const answers = {
    html: /^<!doctype html>/,
    null: /^null$/,
    list: /^\[\]$/,
    cut: /^\{"code":[^}]+$/,
    empty: /"data":null/,
  }
  for (const [kind, expected] of Object.entries(answers)) {
    await program.trouble(kind as keyof typeof answers)
    expect(await (await seats()).text()).toMatch(expected)
  }
  // The pattern doesn't fit the seats, so they are answered as usual and open connections stay.
  await program.trouble('dead', '^GET /elsewhere')
  expect((await seats()).status).toBe(200)

  const socket = new WebSocket(`${program.url}/signal`)
  await once(socket, 'open')
  await program.trouble('dead')
  await once(socket, 'close')
  await expect(seats()).rejects.toThrow()
  const refused = new WebSocket(`${program.url}/signal`)
  await once(refused, 'error')
})

test('what goes wrong only once is right when it is asked for again', async () => {
  await program.trouble('refuse')
  expect(await (await seats()).json()).toMatchObject({ code: '999999', data: null })
  expect(await (await seats()).json()).toEqual({ room: 'r 1', row: '2' })
  // A new trouble forgets which endpoints have had their turn, so the one just refused now goes
  // silent once.
  await program.trouble('silent')
  const before = (await program.log()).length
  const unanswered = seats().then(() => 'answered')
  // The second request may only start once the first has arrived, or it could be the one left
  // unanswered.
  await expect.poll(async () => (await program.log()).length).toBe(before + 1)
  expect(await (await seats()).json()).toEqual({ room: 'r 1', row: '2' })
  expect(await Promise.race([unanswered, 'silent'])).toBe('silent')
  // Closing the program breaks this request, and its rejection needs somebody to catch it.
  unanswered.catch(() => {})
})

test('requests that hang are answered once the program goes on', async () => {
  await program.trouble('hang')
  const answer = seats().then((reply) => reply.json())
  expect(await Promise.race([answer, new Promise((resolve) => setTimeout(resolve, 100, 'waiting'))])).toBe('waiting')
  await program.trouble('well')
  expect(await answer).toEqual({ room: 'r 1', row: '2' })
})

test('a transfer under way stops while the program hangs, and breaks when it dies', async () => {
  const load = async () => {
    const { body } = await fetch(`${program.url}/film`)
    let bytes = 0
    const end = (async () => {
      for await (const part of body!) bytes += part.length
    })()
    await expect.poll(() => bytes).toBeGreaterThan(0)
    return { end, soFar: () => bytes }
  }
  const film = await load()
  await program.trouble('hang')
  const before = film.soFar()
  // Four more parts would arrive in this time if the transfer went on.
  await wait(200)
  expect(film.soFar()).toBe(before)
  await program.trouble('well')
  await film.end
  // What was held back is sent afterwards, so no byte is missing.
  expect(film.soFar()).toBe(20_000)

  const broken = (await load()).end
  // The expectation comes first, so that the rejection already has a handler when the connection
  // breaks.
  await Promise.all([expect(broken).rejects.toThrow(), program.trouble('dead')])
})

test('a program on its own says where it is and ends with its parent', async () => {
  const main = fileURLToPath(new URL('../cloud/main.ts', import.meta.url))
  // The piped stdin is how the child notices its parent's end; closing it below stands for that.
  const child = spawn(process.execPath, ['--import', 'tsx', main], { stdio: ['pipe', 'pipe', 'inherit'] })
  const [line] = await once(child.stdout, 'data')
  const { url } = JSON.parse(String(line))
  const readLog = (headers = {}) => fetch(`${url}/control/log`, { headers })
  expect((await readLog()).status).toBe(200)
  expect((await readLog({ origin: 'https://elsewhere.example' })).status).toBe(403)
  child.stdin.end()
  // Code 0 and no signal mean that the program ended by itself.
  expect(await once(child, 'exit')).toEqual([0, null])
})
