/*
 * Runs ports between the desktop process and a real page, opened from either side. The tests share
 * one window, and what the page's scripts keep in globals lasts until a reload, which the last
 * test does. They cover values and binary frames, the `buffered` count that slows a sender down,
 * closing by the page, and messages posted before the page listens.
 */
import { setTimeout as pause } from 'node:timers/promises'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { startShell } from '../testing/startShell.ts'
import type { Shell, ShellPort, ShellWindow } from '../types.ts'

let shell: Shell
let window: ShellWindow
let end: () => Promise<void>

beforeAll(async () => {
  ;({ shell, end } = await startShell({ 'index.html': '<!doctype html><title>Screens</title>' }))
  window = await shell.open({ url: 'index.html' })
  await new Promise<void>((resolve) => window.on('load-finished', resolve))
})
afterAll(() => end())

test('a port carries values and frames both ways, and tells when the page falls behind', async () => {
  // Listens before the page asks for the port. The page then sends back every value, but only
  // notes the length of a frame.
  const opened = new Promise<ShellPort>((resolve) => shell.onPort('screen', resolve))
  await window.eval(`__shell.port('screen').then((port) => {
    screenPort = port
    frames = []
    port.onmessage = ({ data }) => data instanceof ArrayBuffer ? frames.push(data.byteLength) : port.postMessage(data)
  })`)
  const port = await opened
  const echoed = new Promise((resolve) => port.on('message', resolve))
  const value = { text: '你好', none: undefined, missing: NaN, at: new Date(0), names: new Map([['a', 1]]) }
  port.postMessage(value)
  expect(await echoed).toEqual(value)
  // The copy fails before anything is counted or sent, so the port stays usable for the frames
  // below.
  expect(() => port.postMessage(() => 1)).toThrow('could not be cloned')

  const frame = new Uint8Array(1_000_000)
  port.postMessage(frame)
  // Posting raises the count to 1, and the empty text with which the page confirms the frame
  // brings it back to 0.
  await expect.poll(() => port.buffered).toBe(0)

  // A busy page takes nothing, so a sender that looks first has at most two frames under way.
  const toldToBeBusy = new Promise((resolve) => port.on('message', resolve))
  let isBusy = true
  const busy = window
    .eval("screenPort.postMessage('busy'); for (const until = performance.now() + 500; performance.now() < until; );")
    .then(() => (isBusy = false))
  await toldToBeBusy
  // Starts at 1 for the frame sent above, which the page has already counted in `frames`.
  let sent = 1
  // Ten rounds of 20 ms fit into the 500 ms in which the page is busy. Two frames bring `buffered`
  // to 2 and the rest of the rounds send nothing, so `sent` ends near 3. Without the look at
  // `buffered` it would reach 11.
  for (let i = 0; i < 10 && isBusy; i++) {
    if (port.buffered < 2) {
      port.postMessage(frame)
      sent++
    }
    await pause(20)
  }
  await busy
  expect(sent).toBeLessThan(6)
  await expect.poll(() => window.eval('frames.length')).toBe(sent)
})

test('a port ends for both sides when the page closes it', async () => {
  const opened = new Promise<ShellPort>((resolve) => shell.onPort('short', resolve))
  await window.eval(`__shell.port('short').then((port) => void (shortPort = port))`)
  const port = await opened
  const closed = new Promise<void>((resolve) => port.on('close', resolve))
  // The page's own `send` is wrapped to note whatever is sent once the socket is no longer open.
  // It still passes everything on, so the port works as before.
  await window.eval(`
    late = []
    const { send } = WebSocket.prototype
    WebSocket.prototype.send = function (data) {
      if (this.readyState !== WebSocket.OPEN) late.push(data)
      send.call(this, data)
    }
    shortPort.postMessage('last words')
    shortPort.close()`)
  await closed
  expect(await window.eval('late'), 'sent on a socket that was closing').toEqual([])
})

test('a port of the desktop process keeps what was posted before the page took it', async () => {
  const port = window.connectPort('channel')
  port.postMessage('first')
  port.postMessage('second')
  const closed = new Promise<void>((resolve) => port.on('close', resolve))
  // `push` gives the new length, so the promise resolves with the second message, and the
  // comparison also checks their order.
  expect(
    await window.eval(`new Promise((resolve) => {
      const heard = []
      __shell.onPort('channel', (port) => (port.onmessage = ({ data }) => heard.push(data) === 2 && resolve(heard)))
    })`),
  ).toEqual(['first', 'second'])
  // The reload takes the page's end of the port away, which has to close this end too. The
  // listener above is set first so that the event can't be missed.
  await window.reload()
  await closed
})
