import { showMessage } from '@pages/ui-kit'
import type { FileTree } from '@shared/exposed'

const readableMs = 8000

/** Names what can't be read in the folders that go: a broken link, or a name from another system. */
export function tellLeftOut(folders: FileTree[]) {
  const names = folders.flatMap(({ fileName, leftOut = [] }) => leftOut.map((path) => `${fileName}/${path}`))
  if (names.length === 0) return
  const what = names.length > 1 ? `“${names[0]}”等${names.length}项` : `“${names[0]}”`
  showMessage({ msg: `${what}无法读取，已跳过`, type: 'warning', duration: readableMs, closable: true })
}
