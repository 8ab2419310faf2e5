import { expect, test } from 'vitest'
import { getFileKind } from '@pages/ui-kit'
import {
  cloudFilesStore,
  compareFileName,
  FileItemType,
  formatFileSize,
  getExt,
  getFileKindLabel,
  isValidFileName,
  joinFileName,
  selectionLabel,
  splitFileName,
  toCloudFileItems,
} from './index'

for (const [bytes, shown] of [
  [0, '0 B'],
  [undefined, '0 B'],
  ['many', '0 B'],
  [500, '500.0 B'],
  ['2048', '2.0 KB'],
  [2 ** 20 - 1, '1024.0 KB'],
  [2 ** 30, '1.0 GB'],
] as const) {
  test(`a size of ${bytes} is shown as ${shown}`, () => expect(formatFileSize(bytes)).toBe(shown))
}

for (const [name, ext, kind, label] of [
  ['报告.DOCX', 'DOCX', 'doc', 'DOCX文件'],
  ['a.b.c', 'c', 'file', 'c文件'],
  ['readme', undefined, 'file', '文件'],
  ['教案.终稿', encodeURIComponent('终稿'), 'file', '终稿文件'],
] as const) {
  test(`${name} is shown as ${label}, and its parts make the name again`, () => {
    expect([getExt(name), getFileKind(ext), getFileKindLabel(ext)]).toEqual([ext, kind, label])
    const parts = splitFileName(name)
    expect(joinFileName(parts.name, parts.ext)).toBe(name)
  })
}

test('a name that ends in half an emoji has its type all the same', () => {
  expect([getExt('春游\ud83d.txt'), getExt('🎒.txt')]).toEqual(['txt', 'txt'])
})

test('names sort without regard to case, and are free of the signs of paths', () => {
  expect(['b', 'A', 'a', 'B'].sort(compareFileName)).toEqual(['A', 'a', 'b', 'B'])
  expect(['a\\b', 'a?', '', 'a.txt'].map(isValidFileName)).toEqual([false, false, true, true])
})

test('the head of a name column tells what is selected', () => {
  expect([selectionLabel(0, 0, '文件名'), selectionLabel(3, 3, '文件名'), selectionLabel(2, 5, '文件名')]).toEqual([
    '文件名',
    '全选',
    '已选择（2/5）',
  ])
})

test('files and folders of the cloud become rows of the same form', () => {
  const file = { fileUid: 'f', fileCid: 'c', fileName: 'a.txt', fileSize: '12', dirPath: [] }
  const [first, courseware, folder] = toCloudFileItems([
    { type: FileItemType.file, fileInfoResp: file },
    { type: FileItemType.file, fileInfoResp: { ...file, fileType: 5, dirPath: ['root', 'in'] }, updateTime: 2 },
    { type: FileItemType.folder, dirInfoResp: { dirUid: 'd', dirName: 'in', fileSize: '12', parentDirName: 'root' } },
  ])
  expect(first).toMatchObject({ uid: 'f', name: 'a.txt', ext: 'txt', fileSize: 12, parentDirName: '', updateTime: 0 })
  expect(courseware).toMatchObject({ ext: 'vxCloud', parentDirName: 'in', updateTime: 2000 })
  expect(folder).toMatchObject({ uid: 'd', name: 'in', ext: 'folder', fileSize: 0, parentDirName: 'root' })
})

test('a notice is shown once, with its last message, before older ones', () => {
  const { pushNotice, clearNotices } = cloudFilesStore.get()
  pushNotice({ id: 'a', message: '1' })
  pushNotice({ id: 'b', message: '2' })
  pushNotice({ id: 'a', message: '3' })
  expect(cloudFilesStore.get().notices).toEqual([
    { id: 'b', message: '2' },
    { id: 'a', message: '3' },
  ])
  clearNotices()
})
