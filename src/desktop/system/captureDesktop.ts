import type { FileInfo } from '@shared/exposed'
import type { Shell } from '@shell/types'
import { mkdir, readdir, rm, writeFile } from 'node:fs/promises'
import { join } from 'node:path'

/** Longer than any class: until it ends, its windows may ask for their pictures again. */
const keptMs = 12 * 60 * 60 * 1000

/** Writes a picture of the screen, or of a window where the screen can't be seen. */
export async function captureDesktop(shell: Pick<Shell, 'capture' | 'screen'>, folder: string): Promise<FileInfo> {
  await mkdir(folder, { recursive: true })
  const { width, height } = shell.screen.primary().bounds
  const size = { width: Math.min(width, 1920), height: Math.min(height, 1080) }
  const picture = (await shell.capture(['screen'], size)).at(0) ?? (await shell.capture(['window'], size)).at(0)
  if (!picture) throw new Error('There is no screen to take a picture of.')

  const fileName = `desktop_capture_${Date.now()}.png`
  const filePath = join(folder, fileName)
  await writeFile(filePath, picture.png)
  // What can't be deleted stays until the next start.
  await deleteOldPictures(folder).catch(() => {})
  return { fileName, filePath, fileSize: picture.png.length }
}

async function deleteOldPictures(folder: string) {
  for (const name of await readdir(folder)) {
    const takenAt = Number(/^desktop_capture_(\d+)\.png$/.exec(name)?.[1])
    if (Date.now() - takenAt > keptMs) await rm(join(folder, name))
  }
}
