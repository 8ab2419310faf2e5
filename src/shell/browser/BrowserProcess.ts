import { spawn, type ChildProcess } from 'node:child_process'
import type { Readable, Writable } from 'node:stream'
import { ControlLink } from '../control/ControlLink.ts'
import { switchesFor, type Start } from './switches.ts'

const oldestVersion = 120
const endWithinMs = 5000

/** One run of the browser. It ends by itself when this process dies, because its pipes break. */
export class BrowserProcess {
  readonly link: ControlLink
  readonly exited: Promise<void>
  /** The last lines it wrote, for the log. */
  lastWords = ''

  private constructor(private readonly child: ChildProcess) {
    const pipes = child.stdio as unknown as [null, null, Readable, Writable, Readable]
    pipes[2].on('data', (text: Buffer) => (this.lastWords = (this.lastWords + text).slice(-2000)))
    this.link = new ControlLink(pipes[3], pipes[4])
    this.exited = new Promise((resolve) => child.once('exit', () => resolve()))
  }

  get pid() {
    return this.child.pid!
  }

  /** Resolves once the browser answers. Every failure says what the user can do. */
  static async start(binary: string, start: Start): Promise<BrowserProcess> {
    const child = spawn(binary, switchesFor(start), {
      stdio: ['ignore', 'ignore', 'pipe', 'pipe', 'pipe'],
      // Dates and the browser's own texts follow this variable, not the language switch.
      env: { ...process.env, LANGUAGE: 'zh_CN' },
    })
    await new Promise<void>((resolve, reject) => {
      child.once('spawn', resolve)
      child.once('error', (cause) =>
        reject(new Error(`Chromium could not be started as “${binary}”. Install it, then try again.`, { cause })),
      )
    })
    const browser = new BrowserProcess(child)
    try {
      await browser.checkVersion()
    } catch (error) {
      await browser.end()
      throw error
    }
    return browser
  }

  /** Closes all pages without asking them. */
  async end() {
    this.link.browser.tell('Browser.close')
    const timer = setTimeout(() => this.child.kill('SIGKILL'), endWithinMs)
    await this.exited
    clearTimeout(timer)
  }

  private async checkVersion() {
    const answer = await this.link.browser.send('Browser.getVersion').catch((cause: unknown) => {
      if (this.lastWords.includes('disallowed'))
        throw new Error('A policy of this machine keeps the app from using Chromium. Ask your administrator.', {
          cause,
        })
      throw new Error(`Chromium ended right after its start: ${this.lastWords.trim().split('\n').at(-1)}`, { cause })
    })
    const version = Number(/\/(\d+)/.exec(answer.product)?.[1])
    if (version < oldestVersion)
      throw new Error(`Chromium ${version} is too old. Install version ${oldestVersion} or newer, then try again.`)
  }
}
