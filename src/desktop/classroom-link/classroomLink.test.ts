import { once } from 'node:events'
import type { AddressInfo } from 'node:net'
import { afterEach, beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { type ServerOptions, WebSocketServer } from 'ws'
import { createClassroom } from '../../../standins/classroom/classroom'
import { type RunningStandIn, startStandIn } from '../../../standins/testing'
import { startLink } from './testing'
import { WebsocketClient } from './WebsocketClient'

const startClassroom = (discoveryFolder: string) => startStandIn(createClassroom({ discoveryFolder }))

let link: Awaited<ReturnType<typeof startLink<RunningStandIn>>>
beforeEach(async () => void (link = await startLink(startClassroom)))
afterEach(() => link.end())

/**
 * Port 0 lets the system pick a free one, which is known once the server listens.
 */
async function startServer(options: ServerOptions = {}) {
  const server = new WebSocketServer({ port: 0, host: '127.0.0.1', ...options })
  await once(server, 'listening')
  return { server, address: `ws://127.0.0.1:${(server.address() as AddressInfo).port}` }
}

/**
 * Has to be asked before the connection opens, as an `Open` that is past isn't told again. Right
 * after `connect()` is early enough: the socket opens in a later turn.
 */
const opened = (client: WebsocketClient) => new Promise<void>((resolve) => client.once('Open', () => resolve()))

test('a call gives the data of its reply, or fails with the text of the service', async () => {
  expect(await link.ws.call('sysinfo.systemInfo', null)).toMatchObject({ operatingSystemName: 'Linux' })
  // The default `{}` of `call` replaces `undefined` but not `null`, so the service gets the `null`
  // itself.
  expect((await link.service.log('sysinfo.systemInfo'))[0].body).toBeNull()

  await link.service.set({ answers: { 'sysinfo.systemInfo': { code: '1', message: 'x' } } })
  // Calls reject with a bare string, not an `Error`, hence `toBe`.
  await expect(link.ws.call('sysinfo.systemInfo', null)).rejects.toBe('x')
})

test('a lost service fails its calls, and is found again on another port', async () => {
  // Longer than the 30 s that a call waits, so the loss of the service is what ends it.
  await link.service.set({ answers: { 'sysinfo.systemInfo': { delayMs: 60_000 } } })
  const call = link.ws.call('sysinfo.systemInfo')
  const closed = new Promise<void>((resolve) => link.ws.once('Close', () => resolve()))
  // Closing before the request has arrived would not show what becomes of a call under way.
  await expect.poll(() => link.service.log('sysinfo.systemInfo')).toHaveLength(1)
  // Not awaited: the rejection could otherwise come before the next line handles it.
  void link.service.close()
  await expect(call).rejects.toBe('ws not connected, call error')
  // `Close` is told while `isOpen` is still true, but this line goes on after `lose` has run to
  // its end. The next call is therefore refused at once.
  await closed
  await expect(link.ws.call('sysinfo.systemInfo')).rejects.toBe('ws not connected, call error')

  // Announces itself in the same folder, from which the link learns the new port.
  const restarted = await startClassroom(link.discoveryFolder)
  await link.ws.waitConnect()
  expect(await link.ws.call('sysinfo.showHardwareTab')).toEqual({ show: true })
  await restarted.close()
})

test('a call without an answer fails after 30 s; what comes later is a push', async () => {
  const { server, address } = await startServer()
  const client = new WebsocketClient(address, { reconnect: false }, link.logger)
  const pushed = vi.fn()
  const silent = vi.fn()
  client.on('Message', pushed)
  client.on('Silent', silent)
  client.connect()
  await opened(client)

  // Faked once the socket is open and before the call, so the call's two timers, for silence and
  // for the answer, are the ones moved by hand. Intervals and the sockets stay real.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  // The handler is attached at once, as the rejection comes while the test is busy with the
  // timers.
  const outcome = client.call('a.b').catch((reason) => reason)
  const [socket] = server.clients
  const [request] = await once(socket, 'message')
  vi.advanceTimersByTime(8000)
  expect(silent).toHaveBeenCalledOnce()
  // 8,000 + 22,000 ms makes the 30,000 after which the call gives up. `Silent` isn't told again,
  // because its timer is set anew after a sign of life, not after it has fired.
  vi.advanceTimersByTime(22_000)
  vi.useRealTimers()
  expect(silent).toHaveBeenCalledOnce()
  expect(await outcome).toBe('ws  【 a.b 】  failed due to timeout')

  // The timeout has removed this id from the pending calls, so the reply finds no call and goes to
  // the `Message` listeners.
  const late = { messageId: JSON.parse(String(request)).messageId, code: '000000' }
  socket.send(JSON.stringify(late))
  await expect.poll(() => pushed.mock.calls).toEqual([[late]])
  client.close()
  server.close()
})

test('a frame that is no message is passed over', async () => {
  const { server, address } = await startServer()
  const client = new WebsocketClient(address, { reconnect: false }, link.logger)
  const pushed = vi.fn()
  client.on('Message', pushed)
  client.connect()
  await opened(client)
  // `null` and `7` are valid JSON but no objects, and `{"cut` can't be parsed. Frames arrive in
  // order, so once the news is heard the three before it have been dealt with.
  for (const frame of ['null', '7', '{"cut', '{"method":"news"}'])
    for (const socket of server.clients) socket.send(frame)
  await expect.poll(() => pushed.mock.calls).toEqual([[{ method: 'news' }]])
  client.close()
  server.close()
})

test('secrets stay out of the log', async () => {
  await link.ws.call('common.setUserInfo', { name: 'Lin', token: 'T0P', login: [{ appSecret: 'S3C' }] })
  await link.service.post('/control/push', { method: 'news', param: { password: 'P4S' } })
  // Pushes are logged with an indent, which puts a space after the colon; calls are logged without
  // one, as the next check shows.
  await expect.poll(() => link.logged().join('\n')).toContain('"password": "***"')
  expect(link.logged().join('\n')).toContain('"name":"Lin","token":"***"')
  expect(link.logged().join('\n')).not.toMatch(/T0P|S3C|P4S/)
})

test('what is typed and copied stays out of the log, whoever does it', async () => {
  const params = { type: 'text', data: { text: 'S3cret' } }
  const copied = (by: string) => ({ method: `${by}.remoteControl.clipboard.receive`, params })
  // Only the log counts here, so a failure is swallowed. The second client below never connects,
  // which takes its call through `refuse` instead of `write`.
  const type = (ws: Pick<WebsocketClient, 'call'>) =>
    ws.call('teacher.remoteControl.keyboardMouse', { key: 'S3cret' }).catch(() => {})
  await type(link.ws)
  // One that isn't connected says what it could not send.
  await type(new WebsocketClient('ws://127.0.0.1:1', { reconnect: false }, link.logger))
  await link.ws.call('generic.forward.teacherRequest', { students: [], data: copied('teacher') }).catch(() => {})
  const param = { data: copied('student'), student: { teachingDeviceUid: 'd1' } }
  const push = { method: 'generic.forward.studentRequest.notify', param }
  await link.service.post('/control/push', push)
  await expect.poll(() => link.logged().join('\n')).toContain('student.remoteControl.clipboard.receive')
  // The methods have to be in the log: without them, the missing text would prove nothing.
  expect(link.logged().join('\n')).toContain('teacher.remoteControl.keyboardMouse')
  expect(link.logged().join('\n')).not.toContain('S3cret')
})

test('a listener that throws stops neither the others nor the link', async () => {
  const heard = vi.fn()
  // Added first and therefore called first, as a set keeps the order of insertion.
  link.ws.on('Message', () => {
    throw new Error('broken')
  })
  link.ws.on('Message', heard)
  await link.service.post('/control/push', { method: 'news', param: 1 })
  await expect.poll(() => heard.mock.calls).toEqual([[{ method: 'news', param: 1 }]])
  expect(await link.ws.call('sysinfo.showHardwareTab')).toEqual({ show: true })
})

test('there is one socket at a time: a new address retires the old one and its calls', async () => {
  const [old, next] = [await startServer(), await startServer()]
  const client = new WebsocketClient(old.address, {}, link.logger)
  client.connect()
  // The socket is still connecting, and below it is open; in both states `connect` leaves it
  // alone, so the server sees one client.
  client.connect()
  await opened(client)
  client.connect()
  expect(old.server.clients.size).toBe(1)

  const call = client.call('ask')
  // A second later `connect` finds another address, terminates the old socket and rejects its
  // calls before it opens the new one.
  client.reconnect(next.address)
  // Both are awaited together, since the rejection comes before the opening and needs its handler
  // by then.
  await Promise.all([expect(call).rejects.toBe('ws not connected, call error'), opened(client)])
  await expect.poll(() => old.server.clients.size).toBe(0)
  // The old socket's `close` event arrives late and is ignored, as it is no longer the current
  // one. Otherwise it would mark the new link as closed.
  expect(client.isConnected()).toBe(true)
  expect(next.server.clients.size).toBe(1)

  // Has to come before `close()`, or the loss would plan another connection.
  client.updateOptions({ reconnect: false })
  client.close()
  for (const { server } of [old, next]) server.close()
})

test('a service that has much to say first is not left for a late heartbeat', async () => {
  // The server leaves pings unanswered, so messages are the one sign of life.
  const { server, address } = await startServer({ autoPong: false })
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] })
  onTestFinished(() => void vi.useRealTimers())
  const client = new WebsocketClient(address, { reconnect: false, pongTimeout: 50 }, link.logger)
  client.connect()
  await opened(client)
  // Each beat clears the sign of life, and the message of the next round sets it again before the
  // interval fires. Without messages the second beat would terminate the socket.
  for (let beat = 0; beat < 3; beat++) {
    const heard = new Promise<void>((resolve) => client.once('Message', () => resolve()))
    for (const socket of server.clients) socket.send('{"method":"base.video.stats"}')
    await heard
    vi.advanceTimersByTime(50)
  }
  expect(link.logged()).not.toContain('pone timeout')
  client.close()
  server.close()
})

test('a service that no longer answers heartbeats is left', async () => {
  const { server, address } = await startServer({ autoPong: false })
  const client = new WebsocketClient(address, { reconnect: false, pongTimeout: 50 }, link.logger)
  client.connect()
  // The beat at 50 ms clears the sign of life, the one at 100 ms finds it still missing and
  // terminates the socket.
  await new Promise<void>((resolve) => client.once('Close', () => resolve()))
  expect(link.logged()).toContain('pone timeout')
  server.close()
})
