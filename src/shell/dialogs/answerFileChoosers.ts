import type { Session } from '../control/ControlLink.ts'
import { contentTypes } from '../origin/sendFile.ts'
import type { FileFilter, OpenDialogOptions } from '../types.ts'

type Choose = (options: OpenDialogOptions) => Promise<string[]>

/** Opens the shell's dialog for the file fields of a page. The browser's own leaves the field empty after a typed path. */
export function answerFileChoosers(page: Session, choose: Choose) {
  page.tell('Page.setInterceptFileChooserDialog', { enabled: true })
  page.on('Page.fileChooserOpened', ({ backendNodeId }) => {
    // The page may close before the user has chosen.
    if (backendNodeId) fillField(page, backendNodeId, choose).catch(() => {})
  })
}

async function fillField(page: Session, backendNodeId: number, choose: Choose) {
  // Holds the field, which the page may have let go of.
  const { objectId } = (await page.send('DOM.resolveNode', { backendNodeId })).object
  const { result } = await page.send('Runtime.callFunctionOn', {
    objectId,
    functionDeclaration: 'function () { return [this.accept, this.multiple, this.webkitdirectory] }',
    returnByValue: true,
  })
  const [accept, isMultiple, isFolder] = result.value as [string, boolean, boolean]
  const files = await choose({
    properties: [isFolder ? 'openDirectory' : 'openFile', ...(isMultiple ? (['multiSelections'] as const) : [])],
    filters: filtersOf(accept),
  })
  if (files.length > 0) await page.send('DOM.setFileInputFiles', { files, objectId })
  page.tell('Runtime.releaseObject', { objectId: objectId! })
}

/** `accept` lists endings such as ".docx" and types such as "image/png" or "image/*". */
export function filtersOf(accept: string): FileFilter[] {
  const wanted = accept.split(',').map((part) => part.trim().toLowerCase())
  const extensions = wanted.flatMap((part) => {
    if (part.startsWith('.')) return part.slice(1)
    const type = part.replace(/\*$/, '')
    return Object.keys(contentTypes)
      .filter((ending) => type && contentTypes[ending].startsWith(type))
      .map((ending) => ending.slice(1))
  })
  if (extensions.length === 0) return []
  return [
    { name: '支持的文件', extensions },
    { name: '所有文件', extensions: ['*'] },
  ]
}
