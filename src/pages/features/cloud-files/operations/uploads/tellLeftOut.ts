import { showMessage } from '@pages/ui-kit'
import type { FileTree } from '@shared/exposed'
import { nameSome } from './UploadRefusal'

const readableMs = 8000

/** Names what can't be read in the folders that go: a broken link, or a name from another system. */
export function tellLeftOut(folders: FileTree[]) {
  const names = folders.flatMap(({ fileName, leftOut = [] }) => leftOut.map((path) => `${fileName}/${path}`))
  if (names.length === 0) return
  showMessage({ msg: `${nameSome(names)}无法读取，已跳过`, type: 'warning', duration: readableMs, closable: true })
}
