import { startShell } from '@shell/testing/startShell'
import { mkdtemp, rm, writeFile } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join, resolve } from 'node:path'
import { build } from 'vite'
import { test } from 'vitest'
import { report } from '../../tools/benchmark'

/** Runs in the page around the player. Times in milliseconds, sorted. */
const measure = `(async () => {
  const times = { blank: [], player: [] }
  const load = async (page) => {
    const frame = document.createElement('iframe')
    frame.src = 'http://player.localhost/' + page
    const start = performance.now()
    await new Promise((resolve) => { frame.onload = resolve; document.body.append(frame) })
    const time = performance.now() - start
    // The browser keeps what it has compiled a moment after the page has loaded.
    await new Promise((resolve) => setTimeout(resolve, 1000))
    frame.remove()
    return time
  }
  for (let run = 0; run < 9; run++) {
    times.blank.push(await load('blank.html'))
    times.player.push(await load('index.html'))
  }
  for (const list of Object.values(times)) list.sort((a, b) => a - b)
  return times
})()`

test('the page that plays coursewares, until it can be told which one', { timeout: 120_000 }, async (context) => {
  const player = await mkdtemp(join(tmpdir(), 'player-'))
  await build({
    configFile: resolve(import.meta.dirname, 'vite.config.ts'),
    root: import.meta.dirname,
    logLevel: 'silent',
    build: { outDir: player },
  })
  await writeFile(join(player, 'blank.html'), '<!doctype html>')
  const { shell, end } = await startShell({ 'index.html': '<!doctype html><body>' }, { hosts: { player } })

  const window = await shell.open({ url: 'index.html' })
  await new Promise<void>((resolve) => window.on('load-finished', resolve))
  const { blank, player: loaded } = await window.eval<Record<'blank' | 'player', number[]>>(measure)
  report(context, { name: 'player page, loaded', figure: loaded[4], floor: blank[4], unit: 'ms' })

  await end()
  await rm(player, { recursive: true })
})
