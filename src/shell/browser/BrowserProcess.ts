import { spawn, type ChildProcess } from 'node:child_process'
import type { Readable, Writable } from 'node:stream'
import { ControlLink } from '../control/ControlLink.ts'
import { localeVariables } from './localeVariables.ts'
import { switchesFor, type Start } from './switches.ts'

const oldestVersion = 120
const endWithinMs = 5000

/** One run of the browser. It ends by itself when this process dies, because its pipes break. */
export class BrowserProcess {
  readonly link: ControlLink
  readonly exited: Promise<void>
  private output = ''

  private constructor(private readonly child: ChildProcess) {
    const pipes = child.stdio as unknown as [null, null, Readable, Writable, Readable]
    pipes[2].on('data', (text: Buffer) => (this.output = (this.output + text).slice(-5000)))
    this.link = new ControlLink(pipes[3], pipes[4])
    this.exited = new Promise((resolve) => child.once('exit', () => resolve()))
  }

  /** The last lines it wrote, for the log. It always complains where there is no D-Bus, and works without. */
  get lastWords() {
    const lines = this.output.split('\n').filter((line) => line && !line.includes('dbus/'))
    return lines.slice(-10).join('\n')
  }

  get pid() {
    return this.child.pid!
  }

  /** Resolves when the process runs, which is long before it answers. `prepared` is what it needs on the disk. */
  static async start(binary: string, start: Start, prepared: Promise<void>): Promise<BrowserProcess> {
    const [locale] = await Promise.all([localeVariables(), prepared])
    const child = spawn(binary, switchesFor(start), {
      stdio: ['ignore', 'ignore', 'pipe', 'pipe', 'pipe'],
      // Dates and the browser's own texts follow this variable, not the language switch.
      env: { ...process.env, ...locale, LANGUAGE: 'zh_CN' },
    })
    await new Promise<void>((resolve, reject) => {
      child.once('spawn', resolve)
      child.once('error', (cause) =>
        reject(new Error(`Chromium could not be started as “${binary}”. Install it, then try again.`, { cause })),
      )
    })
    return new BrowserProcess(child)
  }

  /** Closes all pages without asking them. */
  async end() {
    this.link.browser.tell('Browser.close')
    const timer = setTimeout(() => this.child.kill('SIGKILL'), endWithinMs)
    await this.exited
    clearTimeout(timer)
  }

  /** Rejects when the browser can't be used; the message says what the user can do. */
  async check() {
    const answer = await this.link.browser.send('Browser.getVersion').catch((cause: unknown) => {
      if (this.lastWords.includes('disallowed'))
        throw new Error('A policy of this machine keeps the app from using Chromium. Ask your administrator.', {
          cause,
        })
      throw new Error(`Chromium ended right after its start: ${this.lastWords.split('\n').at(-1)}`, { cause })
    })
    const version = Number(/\/(\d+)/.exec(answer.product)?.[1])
    if (version < oldestVersion)
      throw new Error(`Chromium ${version} is too old. Install version ${oldestVersion} or newer, then try again.`)
  }
}
