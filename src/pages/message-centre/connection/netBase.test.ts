/*
 * Drives NetBase through sockets that the test opens, answers and ends by hand, on a fake clock.
 * openLink() starts a link and collects what its listeners hear, while every socket that the link
 * opens lands in the shared list, so the length of that list tells the number of attempts. Frames
 * are really encoded and decoded on both sides. Time moves only when a test advances it, which
 * makes delays and time-outs exact.
 */
import { centreFrames, textToBytes } from '@shared/message-packets'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { testLink } from '../testing/testLink'
import { NetBase } from './NetBase'
import { type BrowserSocket, SocketState } from './SocketAdapter'

/** A socket whose other end is the test. */
class TestSocket implements BrowserSocket {
  binaryType: BinaryType = 'blob'
  readyState: number = SocketState.connecting
  onopen: any
  onclose: any
  onmessage: any
  onerror: any
  /**
   * Set to false, it leaves the socket in the closing state until the test calls end(), as with a
   * network that is gone.
   */
  closesAtOnce = true
  readonly sent: any[] = []
  readonly openedAt = Date.now()

  constructor(readonly url: string) {}

  send(bytes: any) {
    this.sent.push(centreFrames.decode(bytes))
  }

  close() {
    if (this.readyState === SocketState.closed) return
    this.readyState = SocketState.closing
    // The close event comes after close() has returned, as with a real WebSocket, so code after
    // the call runs first.
    if (this.closesAtOnce) queueMicrotask(() => this.end())
  }

  end() {
    if (this.readyState === SocketState.closed) return
    this.readyState = SocketState.closed
    this.onclose?.({})
  }

  answer(...frame: Parameters<typeof centreFrames.encode>) {
    // slice() copies the frame into a buffer of its own; the buffer behind the encoded bytes could
    // be larger than the frame.
    this.onmessage?.({ data: centreFrames.encode(...frame).slice().buffer })
  }

  open() {
    this.readyState = SocketState.open
    this.onopen?.({})
  }

  accept(token = 'resume') {
    this.open()
    // Bears the number of the CONNECT frame, since NetBase finds the waiting login by it.
    this.answer('CONNECTACK', this.sent[0].seq, { code: 0, token })
  }
}

let sockets: TestSocket[]
let comeOnline: () => void
beforeEach(() => {
  vi.useFakeTimers()
  sockets = []
})
afterEach(() => vi.useRealTimers())

function openLink(options = {}) {
  const link = new NetBase({
    ...testLink,
    // push() gives the new length, so one less is the index of the socket just added.
    openSocket: (url) => sockets[sockets.push(new TestSocket(url)) - 1],
    onOnline: (listener) => ((comeOnline = listener), () => {}),
  })
  link.init({ appid: 'demo', uid: 'u-1', pwd: 'tok', host: 'ws://centre', ...options })
  const connects: string[] = []
  const closes: number[] = []
  link.onConnect(({ message }) => connects.push(message)).onDisconnect(({ code }) => closes.push(code))
  link.start()
  return { link, connects, closes }
}

const call = (link: NetBase, onSuccess: (ack: object) => void, onTimeout = () => {}) =>
  link.call({ rtmqData: { traceid: 't', topic: 'im/data', data: textToBytes('{}') }, onSuccess, onTimeout })

test('a push never answers a request, even with its number', () => {
  const { link } = openLink()
  sockets[0].accept()
  const onSuccess = vi.fn()
  call(link, onSuccess)
  const { seq } = sockets[0].sent.at(-1)
  // The push borrows the number of the call that still waits. It has no code in its payload, so
  // the call must stay open until the CALLACK.
  sockets[0].answer('PUSH', seq, { topic: 'im/data', traceid: 'push', ack: true })
  expect(onSuccess).not.toHaveBeenCalled()
  expect(sockets[0].sent.at(-1)).toMatchObject({ cmd: 'PUSHACK', seq, payload: { traceid: 'push', topic: 'im/data' } })
  sockets[0].answer('CALLACK', seq, { code: 0 })
  expect(onSuccess).toHaveBeenCalledOnce()
})

test('attempts to come back grow further apart, then start over', async () => {
  const { link } = openLink()
  const waits: number[] = []
  // These sockets never open, so no login is sent and no time-out runs; the next timer is the wait
  // before the new attempt.
  const failNext = async () => {
    const failedAt = Date.now()
    sockets.at(-1)!.end()
    await vi.advanceTimersToNextTimerAsync()
    waits.push((sockets.at(-1)!.openedAt - failedAt) / 1000)
  }
  for (let attempt = 0; attempt < 9; attempt++) await failNext()
  link.activate()
  await failNext()
  // After 32 the doubled wait would pass 60 seconds, so it falls to 1 and the count begins anew
  // with 1 and 2. The last 1 comes from activate(), without which it would be 4.
  expect(waits).toEqual([1, 2, 4, 8, 16, 32, 1, 1, 2, 1])
})

for (const [when, accept] of [
  ['while it signs in', false],
  ['after it has signed in', true],
] as const) {
  test(`coming online doesn't open a second connection: ${when}`, async () => {
    const { link, closes } = openLink()
    // Coming online before the login is done plans an attempt for a second later. When it is due,
    // it has to notice the socket that is already there and give way.
    comeOnline()
    if (accept) sockets[0].accept()
    await vi.advanceTimersByTimeAsync(5000)
    expect(sockets).toHaveLength(1)
    if (!accept) sockets[0].accept()
    expect([link.getIsConnected(), closes]).toEqual([true, []])
    // The link still comes back after a drop.
    sockets[0].end()
    await vi.advanceTimersByTimeAsync(2000)
    expect(sockets).toHaveLength(2)
  })
}

test('a silent centre is left, also when its socket takes long to close', async () => {
  const { closes } = openLink({ heartbeat: 10 })
  sockets[0].accept()
  sockets[0].closesAtOnce = false
  // With a heartbeat of 10 seconds, the checks at 10 and 20 seconds still ping, because 20 isn't
  // more than twice the interval.
  await vi.advanceTimersByTimeAsync(20_000)
  expect(sockets[0].sent.map(({ cmd }) => cmd)).toEqual(['CONNECT', 'PING', 'PING'])
  // The check at 30 seconds gives up, 5 seconds go to the socket that won't close, and 1 second
  // passes before the new attempt.
  await vi.advanceTimersByTimeAsync(10_000 + 5000 + 1000)
  expect(closes).toEqual([-10001])
  expect(sockets).toHaveLength(2)
  // The old socket's late end is no longer of interest.
  sockets[1].accept()
  sockets[0].end()
  expect(closes).toHaveLength(1)
})

test('a refused login ends the connection, unless it shall go on', async () => {
  for (const [autoReconnectOnFail, attempts] of [
    [false, 1],
    [true, 2],
  ] as const) {
    sockets = []
    const { closes } = openLink({ autoReconnectOnFail })
    sockets[0].open()
    // The login is the first frame of a new link and so has number 0.
    sockets[0].answer('CONNECTACK', 0, { code: 401, message: 'no' })
    await vi.advanceTimersByTimeAsync(2000)
    expect([closes, sockets.length]).toEqual([[401], attempts])
  }
})

test('a refused login is told with its reason, also when the socket takes long to close', async () => {
  const { closes } = openLink()
  sockets[0].closesAtOnce = false
  sockets[0].open()
  sockets[0].answer('CONNECTACK', 0, { code: 7, message: 'no' })
  // Long enough for the wait on the closing socket and for several attempts, of which there must
  // be none.
  await vi.advanceTimersByTimeAsync(60_000)
  expect([closes, sockets.length]).toEqual([[7], 1])
})

test('a login without an answer is tried again', async () => {
  const { closes } = openLink()
  sockets[0].open()
  // Covers the time-out of the login and the one second before the next attempt.
  await vi.advanceTimersByTimeAsync(31_000)
  expect([closes, sockets.length]).toEqual([[-10000], 2])
})

test('a farewell waits for its answer, and nothing comes after it', async () => {
  const { link, closes } = openLink()
  sockets[0].accept()
  link.stop()
  // Just short of the 30 seconds that a farewell waits by default, so the link must still be open.
  await vi.advanceTimersByTimeAsync(29_000)
  expect(closes).toEqual([])
  sockets[0].answer('DISCONNECTACK', 1, { code: 0 })
  await vi.advanceTimersByTimeAsync(60_000)
  expect([closes, sockets.length]).toEqual([[0], 1])
})

test('a logout while the link is away ends the attempts', async () => {
  const { link, closes } = openLink()
  sockets[0].accept()
  sockets[0].end()
  // The drop has already planned an attempt, which this has to cancel. The listeners hear of both
  // ends, first the drop and then the logout.
  link.stop()
  await vi.advanceTimersByTimeAsync(60_000)
  expect([closes, sockets.length]).toEqual([[-10004, 0], 1])
})

test('a logout while the socket opens ends the login', async () => {
  const { link, closes } = openLink()
  link.stop()
  await vi.advanceTimersByTimeAsync(60_000)
  expect([closes, sockets.length, sockets[0].readyState]).toEqual([[0], 1, SocketState.closed])
  // The handler was taken off, so even a late opening sends no login.
  sockets[0].onopen?.({})
  expect(sockets[0].sent).toEqual([])
})

test('a logout is told after some seconds, also when the socket takes long to close', async () => {
  const { link, closes } = openLink()
  sockets[0].accept()
  sockets[0].closesAtOnce = false
  link.stop(undefined, { timeout: 1 })
  // One second for the farewell and 5 for the closing socket make 6, within the 7 that pass here.
  await vi.advanceTimersByTimeAsync(7000)
  expect(closes).toEqual([0])
})

test('a logout during the route lookup opens no socket', async () => {
  const { link } = openLink({ host: 'centre.example' })
  link.stop()
  await vi.advanceTimersByTimeAsync(1000)
  expect(sockets).toEqual([])
  // The settings survive stop(), so the link can be started again without init().
  link.start()
  // Moves no time but lets the promise of the lookup settle.
  await vi.advanceTimersByTimeAsync(0)
  expect(sockets.map(({ url }) => url)).toEqual(['wss://centre.example'])
})

test('a request without a reply times out, and a late reply is ignored', async () => {
  const { link } = openLink({ timeout: 5 })
  sockets[0].accept()
  const [onSuccess, onTimeout] = [vi.fn(), vi.fn()]
  call(link, onSuccess, onTimeout)
  await vi.advanceTimersByTimeAsync(5000)
  expect(onTimeout).toHaveBeenCalledOnce()
  // The login took number 0 and the call number 1. Its entry left with the time-out, so this reply
  // finds nobody.
  sockets[0].answer('CALLACK', 1, { code: 0 })
  expect(onSuccess).not.toHaveBeenCalled()
})
