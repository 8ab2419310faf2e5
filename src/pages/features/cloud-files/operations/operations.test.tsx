/*
 * Runs the file actions against a cloud started by startStandIn, and compares the store, the
 * toasts and the cloud's own list afterwards. Each test opens the files anew, finds its item by
 * name in cloudFilesStore and calls the action as the page would. Where an action asks first, the
 * test clicks through the real dialog.
 */
import { flushSync } from 'react-dom'
import { expect, test, vi } from 'vitest'
import { cloudFilesStore } from '@pages/files'
import { click, find } from '@pages/ui-kit/testing/draw'
import { WsClient } from '@pages/channels'
import { openTestFiles } from '../testing/openTestFiles'
import { download } from './downloadItems'
import { deleteFileAndDir, moveFile } from './fileActions'
import { enableCreateFolder, enableRename, endEditing, saveFileOrFolder } from './nameEditing'
import { createCloud } from '../../../../../standins/cloud/cloud'
import { startStandIn } from '../../../../../standins/testing'

const openFiles = async () => openTestFiles(await startStandIn(createCloud()))
const toast = () => document.querySelector('[role=status]')?.textContent?.trim()
/**
 * Looks in the store at each call, because a change to a row puts a new object in its place.
 */
const row = (name: string) => cloudFilesStore.get().resources.find((one) => one.name === name)!
const welcome = '欢迎使用.txt'
const material = '教学素材'

// What is typed, the fault that is expected, and the name the file has in the cloud afterwards.
// Spaces around a name are trimmed, so the last case counts as empty; the second is the unchanged
// name, which closes the field without a request.
for (const [typed, fault, name] of [
  ['  说明.txt ', undefined, '说明.txt'],
  [` ${welcome} `, undefined, welcome],
  [material, '文件名已被占用', welcome],
  ['why?', '文件名不能包含以下任意字符：<>:"/|?*', welcome],
  ['  ', '文件名不能为空', welcome],
] as const) {
  test(`a file is renamed to "${typed}": ${fault ?? 'it is taken'}`, async () => {
    const { list } = await openFiles()
    enableRename(row(welcome))
    expect(await saveFileOrFolder(row(welcome), typed)).toBe(fault)
    expect((await list())[0].name).toBe(name)
    // The field stays open exactly when there is a fault.
    expect(
      cloudFilesStore.get().resources.some(({ edit }) => edit),
      'a refused name can be corrected',
    ).toBe(fault !== undefined)
  })
}

test('a file that is renamed twice has its last name, also when the first one is slow to be saved', async () => {
  const { list } = await openFiles()
  const item = row(welcome)
  enableRename(item)
  // The name is checked and sent before endEditing closes the field, so closing it doesn't stop
  // the save.
  void saveFileOrFolder(item, '说明.txt')
  // With Escape.
  endEditing(item)
  enableRename(item)
  // enableRename waits for the running save, so the field opens on the row that already has the
  // first name.
  await vi.waitFor(() => expect(row('说明.txt')?.edit).toBe(true))
  await saveFileOrFolder(row('说明.txt'), welcome)
  expect((await list())[0].name).toBe(welcome)
})

test('one new folder is typed at a time, and made once', async () => {
  const { list } = await openFiles()
  enableCreateFolder()
  enableCreateFolder()
  const [added, second] = cloudFilesStore.get().resources
  // The second call finds a row with isAdd and adds none, so the next row is an ordinary item.
  expect([added.isAdd, second.isAdd]).toEqual([true, undefined])
  // With Enter, and again when the field is left.
  await Promise.all([saveFileOrFolder(added, added.name), saveFileOrFolder(added, added.name)])
  expect((await list()).filter(({ name }) => name === '新建文件夹')).toHaveLength(1)
})

test('a moved item is in its folder, and the list loads again', async () => {
  const { list } = await openFiles()
  // Read before the move, to see that exactly one reload is asked for.
  const tag = cloudFilesStore.get().refreshResourcesTag
  await moveFile([row(welcome)], row(material).uid)
  expect((await list(row(material).uid)).map(({ name }) => name)).toContain(welcome)
  expect(cloudFilesStore.get().refreshResourcesTag).toBe(tag + 1)
})

test('a folder is downloaded with its own folders, without those above it', async () => {
  const { list, downloadDir } = await openFiles()
  const folder = row(material)
  const files = await list(folder.uid)
  // Not awaited, since it goes on only once the dialog is answered.
  void download(folder)
  const isRefused = () => find('确 定').getAttribute('aria-disabled') === 'true'
  // The button starts out disabled and is enabled when the desktop path has arrived.
  await expect.poll(isRefused).toBe(false)
  const field = document.querySelector<HTMLInputElement>('[role=dialog] input')!
  const type = (path: string) => {
    // React keeps track of values set on the element itself and would take the event for no
    // change; the setter of the prototype gets past that.
    Object.getOwnPropertyDescriptor(HTMLInputElement.prototype, 'value')!.set!.call(field, path)
    // Renders the new path before the test goes on.
    flushSync(() => field.dispatchEvent(new Event('input', { bubbles: true })))
  }
  // A bare name has no leading slash, double backslash or drive letter, so isWholePath refuses it.
  type('作业')
  await expect.poll(isRefused, { message: 'nobody knows where this folder is' }).toBe(true)
  type('/desktop')
  await expect.poll(isRefused).toBe(false)
  click('确 定')
  await vi.waitFor(() => expect(downloadDir).toHaveBeenCalled())
  const request = downloadDir.mock.lastCall![0]
  expect(request).toMatchObject({ name: material, dirPath: ['/desktop', material] })
  expect(request.files.map(({ fileName }) => fileName)).toEqual(files.map(({ name }) => name))
  // The first file lies directly in the folder, so its path is the chosen folder and this one,
  // with nothing from further up.
  expect(request.files[0].realPath).toEqual(['/desktop', material])
})

for (const [isShared, calls] of [
  [false, 0],
  [true, 1],
] as const) {
  test(`students read their files again when a ${isShared ? 'shared' : 'private'} one is deleted: ${calls}`, async () => {
    const { list } = await openFiles()
    // Answers at once, so that the calls to students can be counted without any devices.
    const call = vi.spyOn(WsClient, 'call').mockResolvedValue(undefined)
    // The shared case differs only in the class that is added to shareClassUids.
    deleteFileAndDir([
      {
        ...row(welcome),
        ...(isShared && { fileInfoResp: { ...row(welcome).fileInfoResp!, shareClassUids: ['class-1'] } }),
      },
    ])
    // Tried again until the question has been drawn.
    await vi.waitFor(() => click('确 定'))
    await vi.waitFor(() => expect(toast()).toBe('删除成功'))
    expect((await list()).map(({ name }) => name)).not.toContain(welcome)
    // notifyUpdate is started before the success toast, which the test has already waited for.
    expect(call).toHaveBeenCalledTimes(calls)
  })
}
