/*
 * Measures how long a binary message of 1 MB takes from the desktop process to a page, with a
 * message of 8 bytes as the floor. The page collects the delays in a global list, which each run
 * empties, fills at a steady pace and reads back.
 */
import { setTimeout as pause } from 'node:timers/promises'
import { test } from 'vitest'
import { report } from '../../../tools/benchmark.ts'
import { startShell } from '../testing/startShell.ts'
import type { ShellPort } from '../types.ts'

const bytes = 1_000_000
const perSecond = 25
const seconds = 5

/**
 * Sorts the given list in place. A run has 25 * 5 = 125 delays, so this picks index 62, the middle
 * one.
 */
const median = (times: number[]) => times.sort((a, b) => a - b)[times.length >> 1]

test('frames to a page', { timeout: 60_000 }, async (context) => {
  const { shell, end } = await startShell({ 'index.html': '<!doctype html>' })
  const window = await shell.open({ url: 'index.html' })
  await new Promise<void>((resolve) => window.on('load-finished', resolve))
  const opened = new Promise<ShellPort>((resolve) => shell.onPort('frames', resolve))
  // Both ends read the same clock: each frame carries the moment it was sent.
  await window.eval(`__shell.port('frames').then((port) => {
    delays = []
    port.onmessage = ({ data }) => delays.push(performance.timeOrigin + performance.now() - new Float64Array(data, 0, 1)[0])
  })`)
  const port = await opened

  const send = async (size: number) => {
    await window.eval('delays = []')
    const frame = new Uint8Array(size)
    // A view of the frame's own first 8 bytes: writing the stamp changes the frame. Sizes below 8
    // would throw here.
    const stamp = new Float64Array(frame.buffer, 0, 1)
    for (let sent = 0; sent < perSecond * seconds; sent++) {
      stamp[0] = performance.timeOrigin + performance.now()
      port.postMessage(frame)
      // The pause after the last frame also gives it time to arrive before the delays are read.
      await pause(1000 / perSecond)
    }
    const delays = await window.eval<number[]>('delays')
    if (delays.length !== perSecond * seconds) throw new Error(`Only ${delays.length} frames arrived.`)
    return median(delays)
  }
  const floor = await send(8)
  report(context, { name: 'frame of 1 MB to a page', figure: await send(bytes), floor, unit: 'ms' })
  await end()
})
