import { bridgeMessages } from '@shared/desktopFacts'
import type { PathHelper } from '@shared/exposed'
import { baseName, folderPieces, joinPath, normalizeFileName } from '@shared/fileNames'
import type { PageBridge } from '@shared/page-bridge'

/** Names are worked out in the page; what looks at the disk is asked of the desktop process. */
export function createPathHelper(shell: PageBridge, separator: string): PathHelper {
  const wait =
    (operation: string) =>
    (...args: unknown[]): any =>
      shell.sync(bridgeMessages.files, operation, ...args)

  return {
    join: (...parts) => joinPath(separator, parts),
    baseName: (path) => baseName(separator, path),
    getDirArray: (path) => folderPieces(separator, path),
    normalizeFileName,

    generateDirPath: wait('generateDirPath'),
    existDir: wait('existDir'),
    getDirAllTreeFileInfo: wait('getDirAllTreeFileInfo'),
    getDirAllFileInfo: wait('getDirAllFileInfo'),
    getFileInfoByFilePath: wait('getFileInfoByFilePath'),

    deletePath: (path) => void shell.invoke(bridgeMessages.files, 'deletePath', path),
    renamePath: (from, to) => void shell.invoke(bridgeMessages.files, 'renamePath', from, to),
    batchNormalizeFileNameByDirPath: (folder, names) =>
      shell.invoke(bridgeMessages.files, 'batchNormalizeFileNameByDirPath', folder, names) as Promise<string[]>,
  }
}
