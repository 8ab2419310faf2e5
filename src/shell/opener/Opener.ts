import { spawn } from 'node:child_process'
import { access } from 'node:fs/promises'
import { dirname, resolve } from 'node:path'
import { judgeAddress } from '../../shared/judgeAddress.ts'
import type { ShellOpener } from '../types.ts'

/** `xdg-open` tries one program after the other, which takes seconds on a busy machine. */
const startWithinMs = 5000

/** Hands addresses and files to the user's own programs. No shell is involved, so nothing in them can be run. */
export class Opener implements ShellOpener {
  constructor(private readonly program = process.platform === 'win32' ? 'explorer.exe' : 'xdg-open') {}

  async url(address: string) {
    await this.hand(checkedAddress(address))
  }

  async path(path: string) {
    const absolute = resolve(path)
    await access(absolute)
    await this.hand(absolute)
  }

  // File managers have no common way to select a file.
  async showInFolder(path: string) {
    await this.path(dirname(resolve(path)))
  }

  /** The program may stay open as long as its window, so only an early failure counts. */
  private hand(target: string): Promise<void> {
    return new Promise((settle, reject) => {
      const child = spawn(this.program, [target], { stdio: 'ignore', detached: true })
      child.unref()
      const timer = setTimeout(settle, startWithinMs).unref()
      child.once('error', (cause) => reject(new Error(`“${this.program}” could not be started.`, { cause })))
      child.once('exit', (code) => {
        clearTimeout(timer)
        if (code === 0 || process.platform === 'win32') settle()
        else reject(new Error(`No program of this machine opens “${target}”.`))
      })
    })
  }
}

/** Other kinds of addresses reach local files or run something. */
export function checkedAddress(address: string): string {
  const { kind, href } = judgeAddress(address)
  if (kind === 'nothing' || kind === 'media')
    throw new Error(`“${address.slice(0, 100)}” is not opened; only web and mail addresses are.`)
  const url = new URL(href)
  // It would attach a file of this machine to the mail.
  for (const name of new Set(url.searchParams.keys())) if (/^attach/i.test(name)) url.searchParams.delete(name)
  return url.href
}
