import type { Shell, ShellWindow } from '@shell/types'
import { mkdirSync } from 'node:fs'
import { writeFile } from 'node:fs/promises'
import { join } from 'node:path'
import { setTimeout as wait } from 'node:timers/promises'

const everyMs = 1000
/** A window that draws nothing has no picture; it is asked again, as it may have begun to draw. */
const giveUpAfterMs = 3000

/** Writes a picture of every window that can be seen into the folder, once a second for as long as the app runs. */
export function takePictures({ windows }: Pick<Shell, 'windows'>, folder: string) {
  try {
    mkdirSync(folder, { recursive: true })
  } catch (cause) {
    throw new Error(`The folder ${folder} can't be made. Choose another one for the pictures.`, { cause })
  }
  const underWay = new Set<ShellWindow>()
  const takeAll = () => {
    for (const window of windows.values()) {
      if (!window.isVisible() || underWay.has(window)) continue
      underWay.add(window)
      const taken = take(window, folder).catch((error: Error) => console.error(`No picture: ${error.message}`))
      void Promise.race([taken, wait(giveUpAfterMs)]).then(() => underWay.delete(window))
    }
  }
  return setInterval(takeAll, everyMs)
}

async function take(window: ShellWindow, folder: string) {
  // A window that closes meanwhile has none.
  const picture = await window.picture().catch(() => undefined)
  const name = (window.name || window.id).replace(/[^\w.-]/g, '_')
  if (picture) await writeFile(join(folder, `${name}.png`), picture)
}
