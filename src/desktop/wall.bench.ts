/*
 * Measures the processor load of the client while it shows a full class, and beside it the load of
 * a bare browser page that draws as many canvases, as a floor. Both figures come from `/proc`, so
 * this runs on Linux: the time of a whole process tree is read twice and the difference turned
 * into percent of a core. The display is started before the client and ended after it. The test
 * signs in through a browser connection, drops it and lets the client settle before it measures.
 */
import { startDisplay } from '@shell/testing/startDisplay'
import { execFileSync } from 'node:child_process'
import { readdir, readFile } from 'node:fs/promises'
import { setTimeout as pause } from 'node:timers/promises'
import { type Browser, chromium, type Locator } from 'playwright-core'
import { afterAll, beforeAll, test } from 'vitest'
import { report } from '../../tools/benchmark'
import { clientFolder } from './testing/startClient'

/**
 * Sets both the demo school and the bare canvases. The test's title and the report's name spell
 * the number out, so they have to change with it.
 */
const STUDENTS = 60
/**
 * Time between the two readings. One tick in 10 seconds is 0.1 percent, which is the finest step
 * of the result.
 */
const SECONDS = 10
/** What /proc counts in. */
const TICKS_PER_SECOND = 100

/**
 * `ticks` is the process's own time, without that of its children; `command` is the whole command
 * line.
 */
interface Process {
  id: number
  parent: number
  ticks: number
  command: string
}

async function readProcess(id: string): Promise<Process | undefined> {
  try {
    const [stat, command] = await Promise.all(
      ['stat', 'cmdline'].map((file) => readFile(`/proc/${id}/${file}`, 'utf8')),
    )
    // The name before them may hold blanks.
    const fields = stat.slice(stat.lastIndexOf(')') + 2).split(' ')
    // Counted from behind the name, 0 is the state, 1 the parent, 11 the time in user mode and 12
    // the time in the kernel.
    return { id: Number(id), parent: Number(fields[1]), ticks: Number(fields[11]) + Number(fields[12]), command }
  } catch {
    // It has ended meanwhile.
    return undefined
  }
}

/** Processor time of a process and all that it has started, except for the demo school. */
async function ticksOf(root: number): Promise<number> {
  // The folders with a number for a name are the processes; `/proc` holds much else.
  const ids = (await readdir('/proc')).filter((name) => /^\d+$/.test(name))
  const all = (await Promise.all(ids.map(readProcess))).filter((process) => process !== undefined)
  // Begins with the process's own ticks and adds those of its children, down the tree. A process
  // of the demo school returns 0 before its children are looked at, so they are left out with it.
  const sum = ({ id, ticks, command }: Process): number =>
    command.includes('build/standins')
      ? 0
      : all.filter(({ parent }) => parent === id).reduce((total, child) => total + sum(child), ticks)
  // Gives 0 if the root is no longer there.
  return all.filter(({ id }) => id === root).reduce((total, process) => total + sum(process), 0)
}

/** In percent of one core. */
async function loadOf(root: number) {
  const before = await ticksOf(root)
  await pause(SECONDS * 1000)
  // For example, 500 ticks are 5 seconds of processor time; over 10 seconds that is 0.5 of a core,
  // or 50. A tree that keeps several cores busy goes above 100.
  return ((await ticksOf(root)) - before) / TICKS_PER_SECOND / SECONDS / 0.01
}

/** What matches in any window, as soon as it is seen. */
async function find(browser: Browser, target: string): Promise<Locator> {
  // Looks at once and then every 200 ms, without a limit of its own.
  for (; ; await pause(200)) {
    for (const page of browser.contexts().flatMap((context) => context.pages())) {
      const match = page.locator(target).locator('visible=true').first()
      // A page may close or navigate during the count; that is taken as no match and the search
      // goes on.
      if (await match.count().catch(() => 0)) return match
    }
  }
}

/** Signs in and begins a lesson with the teacher's only class, until the first student is on the wall. */
async function enterClass(browser: Browser) {
  // Every step waits in `find` until its control is visible, so no pauses are needed between them.
  await (await find(browser, 'button[title=账号登录]')).click()
  await (await find(browser, 'input[type=text]')).fill('teacher1')
  await (await find(browser, 'input[type=password]')).fill('teach123')
  await (await find(browser, 'text=已阅读并同意')).click()
  // The inner quotation marks make Playwright match the exact text, including the blank.
  await (await find(browser, 'text="登 录"')).click()
  await (await find(browser, '[role=radio]')).click()
  await (await find(browser, 'text="进入授课"')).click()
  await find(browser, '[data-tile]')
}

/** The same pictures on canvases of an otherwise empty page. */
async function loadOfBareCanvases() {
  const executablePath = execFileSync('which', ['chromium'], { encoding: 'utf8' }).trim()
  // Launched as a server because that gives access to the browser's process, whose id the
  // measurement needs.
  const server = await chromium.launchServer({ executablePath, headless: false })
  const browser = await chromium.connect(server.wsEndpoint())
  const page = await browser.newPage({ viewport: { width: 1250, height: 722 } })
  await page.setContent('<style>canvas { width: 128px; height: 72px; margin: 0 16px 42px 0 }</style>')
  // Each canvas switches between two plain grey pictures once a second. The starts are 16 ms
  // apart, so the last of 60 begins 944 ms after the first and the work spreads over the whole
  // second instead of coming in one burst.
  await page.evaluate(`for (let student = 0; student < ${STUDENTS}; student++) {
    const canvas = document.body.appendChild(document.createElement('canvas'))
    Object.assign(canvas, { width: 256, height: 144 })
    const context = canvas.getContext('2d')
    const pictures = [60, 200].map((grey) => new ImageData(new Uint8ClampedArray(4 * 256 * 144).fill(grey), 256))
    let next = 0
    setTimeout(() => setInterval(() => context.putImageData(pictures[next++ % 2], 0, 0), 1000), student * 16)
  }`)
  // The last canvas first draws after about 944 + 1000 ms, so all of them are at work by now.
  await pause(3000)
  const load = await loadOf(server.process().pid!)
  await server.close()
  return load
}

let display: Awaited<ReturnType<typeof startDisplay>>
let folder: Awaited<ReturnType<typeof clientFolder>>
let client: Awaited<ReturnType<(typeof folder)['start']>>
beforeAll(async () => {
  display = await startDisplay()
  folder = await clientFolder()
  client = await folder.start({ DEMO_STUDENTS: `${STUDENTS}` })
})
afterAll(async () => {
  await client.end()
  await folder.remove()
  await display.end()
})

// The fixed pauses add up to 28 seconds; the rest is for signing in and starting the browser. As
// `find` has no limit, this one ends a test whose control never appears.
test('a class of 60 students, whose screens change once a second', { timeout: 300_000 }, async (context) => {
  const browser = await client.browser()
  await enterClass(browser)
  // Whoever looks on takes part.
  await browser.close()
  // Lets the work of entering the class die down, so that it isn't measured.
  await pause(5000)
  const figure = await loadOf(client.id)
  // The client still runs meanwhile, but only the tree under the bare browser is summed, so the
  // client's ticks don't get into the floor.
  const floor = await loadOfBareCanvases()
  report(context, { name: 'wall of 60 students, all of the client', figure, floor, unit: '% of a core' })
})
