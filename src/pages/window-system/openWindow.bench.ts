import { HostWindowService } from '@desktop/host-window'
import { startPages } from '@desktop/testing/startPages'
import { WindowService } from '@desktop/windows'
import { resolve } from 'node:path'
import { build, type Rolldown } from 'vite'
import { afterAll, beforeAll, test } from 'vitest'
import { report } from '../../../tools/benchmark'

const project = resolve(import.meta.dirname, '../../..')

/** The app's own pages, built as for a release. */
async function buildPages(): Promise<Record<string, string>> {
  const built = (await build({
    configFile: resolve(project, 'vite.config.ts'),
    root: resolve(project, 'src/pages'),
    logLevel: 'silent',
    build: { write: false },
  })) as Rolldown.RolldownOutput
  return Object.fromEntries(
    built.output.map((file) => [file.fileName, file.type === 'chunk' ? file.code : String(file.source)]),
  )
}

/** Runs in the host page. Times in milliseconds, sorted. */
const measure = `(async () => {
  const pause = (ms) => new Promise((resolve) => setTimeout(resolve, ms))
  const login = childWindowManager.get('login')
  const times = { blank: [], rendered: [] }
  for (let run = 0; run < 11; run++) {
    login.close(true)
    await pause(300)
    let start = performance.now()
    const blank = window.open('', 'blank' + run, 'width=800,height=480')
    times.blank.push(performance.now() - start)
    blank.close()
    await pause(300)

    start = performance.now()
    const rendered = new Promise((resolve) => login.once('render', Object.assign(resolve, { groupId: 'bench' })))
    childWindowManager.show('login')
    await rendered
    times.rendered.push(performance.now() - start)
  }
  for (const list of Object.values(times)) list.sort((a, b) => a - b)
  return times
})()`

let pages: Awaited<ReturnType<typeof startPages>>
beforeAll(async () => void (pages = await startPages('', {}, await buildPages())), 60_000)
afterAll(() => pages.end())

test('child window, from show to rendered', { timeout: 60_000 }, async (context) => {
  const service = new HostWindowService(pages.shell, new WindowService(pages.shell), { info() {}, error() {} } as never)
  const host = await service.initWindow({ url: 'index.html#/mix-window', loadMode: 'backend' })
  await context.expect
    .poll(() => host.native!.eval(`Boolean(window.childWindowManager?.get('login')?.isRunning())`), {
      timeout: 10_000,
    })
    .toBe(true)
  const { blank, rendered } = await host.native!.eval<Record<'blank' | 'rendered', number[]>>(measure)
  // The goal is the blank window and 200 ms.
  report(context, { name: 'child window, show to rendered', figure: rendered[5], floor: blank[5], unit: 'ms' })
})
