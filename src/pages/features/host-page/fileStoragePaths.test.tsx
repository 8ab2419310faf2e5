import { expect, onTestFinished, test, vi } from 'vitest'
import { FileOpenClient } from '@pages/channels'
import { fileStoragePaths } from './fileStoragePaths'

for (const [what, homeworkDir, expected] of [
  ['the chosen folder', '/data/homework', '/data/homework'],
  ['a folder among the documents', undefined, '/home/lin/文档/Mirabol/我的作业'],
] as const)
  test(`homework has ${what}, which is there and in the settings`, async () => {
    vi.spyOn(FileOpenClient, 'getPath').mockResolvedValue('/home/lin/文档')
    const generateDirPath = vi.fn()
    vi.stubGlobal('pathHelper', { join: (...parts: string[]) => parts.join('/'), generateDirPath })
    onTestFinished(() => {
      vi.restoreAllMocks()
      vi.unstubAllGlobals()
    })
    const setHomeworkDir = vi.fn()
    await fileStoragePaths.init({ fileStorageDirSetting: { homeworkDir }, setHomeworkDir })
    expect(setHomeworkDir).toHaveBeenCalledWith(expected)
    expect(generateDirPath).toHaveBeenCalledWith(expected)
  })
