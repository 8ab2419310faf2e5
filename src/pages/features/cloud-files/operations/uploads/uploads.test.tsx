import { expect, test, vi } from 'vitest'
import type { TransferRecord } from '@shared/transfer-record'
import { FileOpenClient } from '@pages/channels'
import { click } from '@pages/ui-kit/testing/draw'
import { openTestFiles } from '../../testing/openTestFiles'
import { fileUploadSelection } from './fileUploadSelection'
import { selectNeedUploadFiles } from './selectNeedUploadFiles'
import { createCloud } from '../../../../../../standins/cloud/cloud'
import { startStandIn } from '../../../../../../standins/testing'

const openFiles = async () => openTestFiles(await startStandIn(createCloud()))
const root = 'dir-my-document'
const local = (fileName: string, fileSize = 5) => ({ fileName, fileSize, filePath: `/home/${fileName}` })
/**
 * `totalCount` is set by hand and not counted from `children`, so the limit can be tested without
 * building large trees.
 */
const folder = (fileName: string, totalCount: number, children = [{ ...local('one.txt'), fileUid: 'one' }]) => ({
  ...local(fileName, 0),
  fileUid: fileName,
  isDir: true,
  totalCount,
  totalFileSize: 5,
  children,
})
/**
 * Holds just the fields that the uploads read from a `File`. The cast lets such plain objects pass
 * for one.
 */
const picked = (...files: { fileName: string; fileSize?: number }[]) =>
  files.map(({ fileName, fileSize }) => ({ name: fileName, size: fileSize, path: `/home/${fileName}` }) as never)
const toast = () => document.querySelector('[role=status]')?.textContent?.trim()

test('an upload that is to replace a file leaves it there until it has finished', async () => {
  const { setLocalFiles, list, uploadFiles } = await openFiles()
  setLocalFiles([local('欢迎使用.txt'), local('new.txt')])
  // Not awaited yet: the upload waits for the answer that the next line clicks.
  const upload = fileUploadSelection.dragUploadFiles(picked(local('欢迎使用.txt'), local('new.txt')))
  await vi.waitFor(() => click('确认替换'))
  await upload
  // Looked up after the upload call has ended, which shows that the old file is still listed.
  const old = (await list()).find(({ name }) => name === '欢迎使用.txt')!
  const file = { totalSize: 5, parentUid: root, storageUid: 'storage-1' }
  // New names go first and without state. The taken name follows in a call of its own that carries
  // the uid of the old file.
  expect(uploadFiles.mock.calls).toMatchObject([
    [{ groupId: 'my-document', extraState: undefined, files: [{ ...file, name: 'new.txt' }] }],
    [
      {
        groupId: 'my-document',
        extraState: JSON.stringify({ replacedUids: [old.uid] }),
        files: [{ ...file, name: '欢迎使用.txt' }],
      },
    ],
  ])
})

test('a teacher who keeps the old file uploads nothing', async () => {
  const { setLocalFiles, list, uploadFiles } = await openFiles()
  setLocalFiles([local('欢迎使用.txt')])
  const upload = fileUploadSelection.dragUploadFiles(picked(local('欢迎使用.txt')))
  await vi.waitFor(() => click('取 消'))
  await upload
  expect((await list()).map(({ name }) => name)).toContain('欢迎使用.txt')
  expect(uploadFiles).not.toHaveBeenCalled()
})

test('a folder goes with its tree, from which its folders are made in the cloud', async () => {
  const { setLocalFiles, uploadDir } = await openFiles()
  // Replaces the default children, so that both files have different uids.
  const inner = { ...folder('inner', 1), children: [{ ...local('two.txt'), fileUid: 'two' }] }
  const outer = folder('outer', 2, [{ ...local('one.txt'), fileUid: 'one' }, inner])
  // `hollow` has a `totalCount` of 0 and is skipped, hence the single call of `uploadDir` below.
  setLocalFiles([], [outer, folder('hollow', 0)])
  await fileUploadSelection.dragUploadFiles(picked(outer, local('hollow')), { extraState: { classUid: 'c' } })
  expect(uploadDir).toHaveBeenCalledOnce()
  const { files, dirName, extraState } = uploadDir.mock.lastCall![0]
  // The transfer uids are the `fileUid`s of the tree, with the file in `inner` lifted into the
  // flat list.
  expect([dirName, files.map(({ transferUid }) => transferUid)]).toEqual(['outer', ['one', 'two']])
  expect(JSON.parse(extraState!)).toMatchObject({
    parentUid: root,
    extra: { classUid: 'c' },
    dirInfo: { fileName: 'outer' },
  })
})

// The limit counts only when folders come along: 2000 single files pass, 1000 + 24 = 1024 just
// fits, and 1000 + 25 is one too many.
for (const [what, fileCount, folderFiles, refusal] of [
  ['2000 single files', 2000, [], undefined],
  ['1000 files and a folder of 24', 1000, [24], undefined],
  ['1000 files and a folder of 25', 1000, [25], '上传文件数量最多1024个'],
  ['a folder without files', 0, [0], '没有可以上传的内容'],
] as const) {
  test(`${what}: ${refusal ?? 'uploaded'}`, async () => {
    const { setLocalFiles, uploadFiles } = await openFiles()
    // Dropped files may be empty, unlike those chosen in the page, so a size of 0 does no harm
    // here.
    const files = Array.from({ length: fileCount }, (_, index) => local(`${index}.txt`, 0))
    const folders = folderFiles.map((count) => folder('folder', count))
    setLocalFiles(files, folders)
    await fileUploadSelection.dragUploadFiles(picked(...files, ...folders))
    if (refusal) await vi.waitFor(() => expect(toast()).toBe(refusal))
    // Folders go through `uploadDir`, so one call stands for all the single files.
    expect(uploadFiles).toHaveBeenCalledTimes(refusal ? 0 : 1)
  })
}

// Each refused file breaks one rule. The large one is a single byte over the limit, and the long
// name has 252 + 4 = 256 characters.
for (const [file, msg] of [
  [local('large.txt', 2 ** 30 + 1), '上传失败，单个项目已超1G'],
  [local('empty.txt', 0), '上传失败，文件不能没有内容'],
  [local(`${'x'.repeat(252)}.txt`), '文件名不得超过255个字符'],
  [local('why?.txt'), '文件名不能包含以下任意字符：<>:"/|?*'],
  [local('folder'), '不支持上传文件夹'],
  [local('uploading.txt'), '上传失败，请勿重复上传'],
  [local('good.txt'), undefined],
] as const) {
  test(`a chosen file, ${file.fileName.slice(0, 20)}: ${msg ?? 'uploaded'}`, async () => {
    const { setLocalFiles, listRecords } = await openFiles()
    setLocalFiles([], [folder('folder', 1)])
    // Matches only `uploading.txt`, as both the folder and the path have to be the same.
    listRecords.mockResolvedValue([{ parentUid: root, path: '/home/uploading.txt' } as TransferRecord])
    expect(await selectNeedUploadFiles(picked(file))).toEqual(msg ? { success: false, msg } : { success: true })
  })
}

test('a full storage takes no more', async () => {
  const { setLocalFiles } = await openFiles()
  setLocalFiles([])
  // Each file is exactly as large as a single item may be, so only their sum can be refused.
  const files = Array.from({ length: 21 }, (_, index) => local(`${index}.txt`, 2 ** 30))
  expect(await selectNeedUploadFiles(picked(...files))).toEqual({ success: false, msg: '上传失败，存储空间已满' })
})

test('the dialog that chooses what to upload goes with its window', () => {
  // The empty choice ends the upload right after the dialog.
  const choose = vi.spyOn(FileOpenClient, 'showOpenDialog').mockResolvedValue([])
  const close = vi.spyOn(FileOpenClient, 'closeOpenDialog').mockImplementation(() => {})
  // The dialog is opened and the `pagehide` listener added before the first `await`, so the test
  // needn't wait.
  void fileUploadSelection.selectUploadFiles()
  expect(close).not.toHaveBeenCalled()
  window.dispatchEvent(new Event('pagehide'))
  // Closing needs the same `dialogId` that the dialog was opened with.
  expect(close).toHaveBeenCalledWith(choose.mock.lastCall![0].dialogId)
})
