import type { Shell, ShellWindow } from '@shell/types'
import { mkdir, writeFile } from 'node:fs/promises'
import { join } from 'node:path'

/** Writes a picture of every window that can be seen into the folder, once a second. */
export async function takePictures({ windows }: Pick<Shell, 'windows'>, folder: string) {
  await mkdir(folder, { recursive: true })
  const takeAll = async () => {
    const seen = [...windows.values()].filter((window) => window.isVisible())
    // A window that closes meanwhile has no picture.
    await Promise.allSettled(seen.map((window) => take(window, folder)))
    setTimeout(takeAll, 1000)
  }
  void takeAll()
}

async function take(window: ShellWindow, folder: string) {
  const name = (window.name || window.id).replace(/[^\w.-]/g, '_')
  await writeFile(join(folder, `${name}.png`), await window.picture())
}
