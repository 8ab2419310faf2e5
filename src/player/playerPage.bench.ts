import type { ShellWindow } from '@shell/types'
import { startShell } from '@shell/testing/startShell'
import { mkdir, mkdtemp, rm, writeFile } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join, resolve } from 'node:path'
import { build } from 'vite'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { makePackage, type PackageFile } from '../../standins/courseware/makePackage'
import { shapeElement, textElement } from '../../standins/courseware/slideElements'
import { report } from '../../tools/benchmark'

const slideCounts = [10, 60, 300]
const playerAddress = 'http://player.localhost'

const Elements = Array.from({ length: 14 }, (_, index) => {
  const place = { id: `e${index}`, x: (index % 4) * 300, y: Math.floor(index / 4) * 160, width: 280, height: 140 }
  return index % 2 ? textElement(`第${index}题：四分之一是多少？`, place) : shapeElement('Rectangle', 'M0 0L1 1', place)
})
/** By their ids, which are the numbers of their slides. */
const coursewares = new Map(
  slideCounts.map((count) => [
    `${count}`,
    makePackage({ slides: Array.from({ length: count }, () => ({ Elements })) }),
  ]),
)

/** The courseware service, as far as the player asks it. */
function answerPlayer(url: string): unknown {
  const { pathname, searchParams } = new URL(url, playerAddress)
  if (!pathname.endsWith('/detail')) return { error_code: 0, data: [] }
  const id = searchParams.get('cid')!
  const describe = ({ path, hash, bytes }: PackageFile, index: number) => ({
    path,
    hash,
    size: bytes.length,
    url: `${playerAddress}/${id}/${index}.xml`,
  })
  return { error_code: 0, data: { cid: id, name: id, version: 1, files: coursewares.get(id)!.map(describe) } }
}

/** Opens pages in a frame. Gives the ms until one has loaded or, with a courseware, until its first slide is drawn. */
const measure = `async (page, vxFileUid) => {
  const frame = document.createElement('iframe')
  frame.style.cssText = 'width: 1280px; height: 720px'
  frame.src = '${playerAddress}/' + page
  const isShown = new Promise((resolve) => addEventListener('message', function hear({ source, data }) {
    if (source !== frame.contentWindow || data.type !== 'onSlideChange') return
    removeEventListener('message', hear)
    resolve()
  }))
  const start = performance.now()
  await new Promise((resolve) => { frame.onload = resolve; document.body.append(frame) })
  if (vxFileUid) {
    frame.contentWindow.postMessage({ type: 'extraState', data: { vxFileUid, name: vxFileUid } }, '*')
    await isShown
    await new Promise((resolve) => requestAnimationFrame(() => requestAnimationFrame(resolve)))
  }
  const time = performance.now() - start
  // The browser keeps what it has compiled a moment after the page has loaded.
  await new Promise((resolve) => setTimeout(resolve, 1000))
  frame.remove()
  return time
}`

let player: string
let window: ShellWindow
let end: () => Promise<void>
beforeAll(async () => {
  player = await mkdtemp(join(tmpdir(), 'player-'))
  await build({
    configFile: resolve(import.meta.dirname, 'vite.config.ts'),
    root: import.meta.dirname,
    logLevel: 'silent',
    build: { outDir: player },
  })
  await writeFile(join(player, 'blank.html'), '<!doctype html>')
  for (const [id, files] of coursewares) {
    await mkdir(join(player, id))
    await Promise.all(files.map(({ bytes }, index) => writeFile(join(player, id, `${index}.xml`), bytes)))
  }
  const started = await startShell({ 'index.html': '<!doctype html><body>' }, { hosts: { player } })
  end = started.end
  started.shell.server.route(`${playerAddress}/orvu`, ({ url = '' }, response) => {
    response.end(JSON.stringify(answerPlayer(url)))
  })
  window = await started.shell.open({ url: 'index.html' })
  await new Promise<void>((loaded) => window.on('load-finished', loaded))
}, 120_000)
afterAll(async () => {
  await end()
  await rm(player, { recursive: true })
})

/** Medians of the pages' times, taken by turns, so that other work on the machine slows all alike. */
async function compare(rounds: number, ...pages: [page: string, courseware?: string][]) {
  const times: number[][] = pages.map(() => [])
  for (let round = 0; round < rounds; round++)
    for (const [index, page] of pages.entries())
      times[index].push(await window.eval<number>(`(${measure})(...${JSON.stringify(page)})`))
  return times.map((ofPage) => ofPage.sort((a, b) => a - b)[rounds >> 1])
}

test('the page that plays coursewares, until it can be told which one', { timeout: 120_000 }, async (context) => {
  const [floor, figure] = await compare(9, ['blank.html'], ['index.html'])
  report(context, { name: 'player page, loaded', figure, floor, unit: 'ms' })
})

test('coursewares of any length, until their first slide is drawn', { timeout: 120_000 }, async (context) => {
  const [floor, ...figures] = await compare(
    5,
    ['index.html'],
    ...slideCounts.map((count): [string, string] => ['index.html', `${count}`]),
  )
  for (const [index, count] of slideCounts.entries())
    report(context, { name: `first slide of ${count}, from the empty page`, figure: figures[index], floor, unit: 'ms' })
  expect(figures[0]).toBeGreaterThan(floor)
})
