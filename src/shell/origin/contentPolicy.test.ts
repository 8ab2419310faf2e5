/*
 * Loads one hostile page in a real browser and checks that nothing it injects runs. The page's
 * script tries four ways to run text, notes what ran, and posts that list to the window around it
 * after 500 ms. The same page is served by the app's host and by the player's, and a foreign
 * server puts the player's page into a frame of its own. The tests add these addresses as frames
 * to one window and judge by the first message that comes back.
 */
import { mkdtemp, rm, writeFile } from 'node:fs/promises'
import { createServer, type Server } from 'node:http'
import type { AddressInfo } from 'node:net'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { startShell } from '../testing/startShell.ts'
import type { ShellWindow } from '../types.ts'

/** Takes in what a courseware, a file name or an address from outside may bring, and tells what of it has run. */
const script = `
  window.ran = []
  const run = (what) => '(window.ran ?? parent.ran).push("' + what + '")'
  const add = (html) => document.body.append(document.createRange().createContextualFragment(html))
  add('<img src="none.png" onerror=\\'' + run('handler') + '\\'>')
  add('<script>' + run('script') + '</' + 'script>')
  add('<iframe src=\\'javascript:void ' + run('address') + '\\'></iframe>')
  add('<iframe srcdoc=\\'<script>' + run('text of a frame') + '</' + 'script>\\'></iframe>')
  setTimeout(() => parent.postMessage('ran: ' + ran, '*'), 500)
`
/**
 * The script is a file of its own because `script-src 'self'` lets that run. Written into the page
 * it would be refused itself, and the test would show nothing about what it adds.
 */
const pages = { 'hostile.html': '<!doctype html><body><script src="hostile.js"></script>', 'hostile.js': script }

let window: ShellWindow
let player: string
let foreign: Server
let end: () => Promise<void>

beforeAll(async () => {
  player = await mkdtemp(join(tmpdir(), 'player-'))
  for (const [name, text] of Object.entries(pages)) await writeFile(join(player, name), text)
  // A page that is refused has loaded, too.
  const around = `<script>onmessage = ({ data }) => parent.postMessage(data, '*')</script>
    <iframe src="http://player.localhost/hostile.html" onload="setTimeout(postMessage, 1000, 'nothing')"></iframe>`
  foreign = createServer((_, response) => response.setHeader('Content-Type', 'text/html').end(around))
  await new Promise<void>((resolve) => foreign.listen(0, '127.0.0.3', resolve))
  const started = await startShell({ 'index.html': '<!doctype html><body>', ...pages }, { hosts: { player } })
  end = started.end
  window = await started.shell.open({ url: 'index.html' })
  await new Promise<void>((resolve) => window.on('load-finished', resolve))
})
afterAll(async () => {
  await end()
  foreign.close()
  await rm(player, { recursive: true })
})

/**
 * Only the first message counts, so each call must get its answer before the next one adds a
 * frame.
 */
const heardFrom = (address: string) =>
  window.eval(`new Promise((resolve) => {
    addEventListener('message', ({ data }) => resolve(data), { once: true })
    document.body.append(Object.assign(document.createElement('iframe'), { src: '${address}' }))
  })`)

for (const host of ['app', 'player'])
  test(`text that gets into a page of the ${host} doesn’t run`, async () => {
    // An empty list joins to nothing. Had the image's handler run, the text would be "ran:
    // handler".
    expect(await heardFrom(`http://${host}.localhost/hostile.html`)).toBe('ran: ')
  })

// The app may frame any site, so the foreign page itself is shown. `frame-ancestors` looks at
// every page around the player, though, and the foreign one isn't the app. A player that did load
// would report after 500 ms, ahead of the "nothing" that is sent 1000 ms after the load.
test('a foreign page can’t show the player as a part of itself', async () => {
  expect(await heardFrom(`http://127.0.0.3:${(foreign.address() as AddressInfo).port}/`)).toBe('nothing')
})
