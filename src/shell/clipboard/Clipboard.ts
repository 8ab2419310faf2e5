import { setTimeout as wait } from 'node:timers/promises'
import type { ShellClipboard } from '../types.ts'
import type { XClipboardFiles } from './XClipboardFiles.ts'

/** The user's clipboard. Pages can put text there, but no files; the X server, where there is one, does the rest. */
export class Clipboard implements ShellClipboard {
  constructor(
    private readonly inRoot: <T>(expression: string) => Promise<T>,
    private readonly files: () => XClipboardFiles | undefined,
  ) {}

  readText = () => this.files()?.readText() ?? this.inRoot<string>('navigator.clipboard.readText()')

  async writeText(text: string) {
    await this.inRoot<void>(`navigator.clipboard.writeText(${JSON.stringify(text)})`)
    // Chromium answers before the clipboard is its own. Files written in that moment would give way to the text.
    const server = this.files()
    for (let tries = 0; server && tries < 20 && (await server.readText()) !== text; tries++) await wait(10)
  }

  async readFiles() {
    return (await this.files()?.read()) ?? []
  }

  async writeFiles(paths: string[]) {
    const files = this.files()
    if (!files) throw new Error('Files can only be copied where there is a desktop.')
    await files.write(paths)
  }
}
