import type { Session } from '../control/ControlLink.ts'
import { heldFiles } from './heldFiles.ts'

/** Paths of the files that the page holds out; empty for those that came from memory. */
export async function readFilePaths(page: Session, count: number): Promise<string[]> {
  const paths = Array.from({ length: count }, async (_, index) => {
    const { result } = await page.send('Runtime.evaluate', { expression: `window.${heldFiles}[${index}]` })
    const { path } = await page.send('DOM.getFileInfo', { objectId: result.objectId! })
    return path
  })
  try {
    return await Promise.all(paths)
  } finally {
    page.tell('Runtime.evaluate', { expression: `delete window.${heldFiles}` })
  }
}
