/*
 * Tests FileOpenService and the two ways to delete a folder on real files, with a fake shell in
 * place of the desktop. Before each test a new temporary folder with one note in it, a new shell
 * and a new service are made, so nothing recorded by one test reaches the next. Tests change the
 * fake's answers or replace its methods to see what the service asks for and how it takes
 * failures.
 */
import { FakeShell } from '@shell/testing/FakeShell'
import { writeProgram } from '@shell/testing/writeProgram'
import { existsSync } from 'node:fs'
import { mkdir, mkdtemp, rm, symlink, writeFile } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { afterEach, beforeEach, expect, test } from 'vitest'
import { deleteDir, deleteDirAsync } from './deleteDir'
import { FileOpenService } from './FileOpenService'

let folder: string
let shell: FakeShell
let files: FileOpenService
beforeEach(async () => {
  folder = await mkdtemp(join(tmpdir(), 'files-'))
  shell = new FakeShell()
  files = new FileOpenService(shell, { companionFolder: join(folder, 'companions') })
  await mkdir(join(folder, 'a/b'), { recursive: true })
  await writeFile(join(folder, 'a/b/note.txt'), 'x')
})
afterEach(() => rm(folder, { recursive: true, force: true }))

test('a file opens by its path or by the pieces of it', async () => {
  const path = join(folder, 'a/b/note.txt')
  expect(await files.open(path)).toBe('')
  await files.open([folder, '', 'a/b/note.txt'])
  expect(shell.opener.opened).toEqual([path, path])
  // The empty text and the empty list both join to an empty path, which must fail like a file that
  // is missing.
  for (const missing of [join(folder, 'none'), '', []]) {
    await expect(files.open(missing)).rejects.toThrow('file not exist')
    await expect(files.openLocation(missing)).rejects.toThrow('file not exist')
  }
  expect(files.batchExistSync([path, join(folder, 'none')])).toEqual([true, false])
})

test('a program that was received is shown in its folder, and only companion programs are started', async () => {
  const received = join(folder, 'a/作业.EXE')
  await writeFile(received, '')
  const shown: string[] = []
  // Replaces the fake's method to record the paths, so that the test can tell a program shown in
  // its folder from one that was opened.
  shell.opener.showInFolder = async (path) => void shown.push(path)
  await files.open(received)
  expect([shell.opener.opened, shown]).toEqual([[], [received]])

  for (const name of ['a/stranger', 'companions/own']) writeProgram(join(folder, name))
  // The link itself lies in the companion folder, but its real path is the stranger's, and that is
  // what execPath compares.
  await symlink(join(folder, 'a/stranger'), join(folder, 'companions/link'))
  await files.execPath(join(folder, 'companions/own'))
  for (const path of ['a/stranger', 'companions/../a/stranger', 'companions/link'])
    await expect(files.execPath(join(folder, path))).rejects.toThrow('no program that comes with the app')
})

test('choosing a folder gives its path, or the empty text when nothing is chosen', async () => {
  expect(await files.selectOneDir('/home')).toBe('')
  shell.dialogs.answer = ['/home/x']
  expect(await files.selectOneDir()).toBe('/home/x')
  expect(shell.dialogs.asked[0]).toMatchObject({ defaultPath: '/home', buttonLabel: '选择' })
  // A dialog that rejects must look to the page as if the user had cancelled it.
  shell.dialogs.open = () => Promise.reject(new Error('no window'))
  expect(await files.selectOneImage()).toBe('')
})

test('a page closes all dialogs that it has opened under an id, and no other', async () => {
  const cancelled: string[] = []
  // These dialogs stay open until their signal aborts, as nobody answers them. The one under id
  // "2" therefore never settles, and must not be awaited.
  shell.dialogs.open = ({ title, signal }) =>
    new Promise((resolve) =>
      signal?.addEventListener('abort', () => {
        cancelled.push(title!)
        resolve([])
      }),
    )
  void files.showOpenDialog({ title: 'other', dialogId: '2' })
  const chosen = ['first', 'second'].map((title) => files.showOpenDialog({ title, dialogId: '1' }))
  const chosenFolder = files.selectOneDir(undefined, '1')
  // All three dialogs are already listening here, since the service calls the shell before its
  // first wait. Listeners run in the order they were added, which gives the order of the titles
  // below.
  files.closeOpenDialog('1')
  expect(await Promise.all([...chosen, chosenFolder])).toEqual([[], [], ''])
  expect(cancelled).toEqual(['first', 'second', 'Choose a folder'])
})

// One test covers both functions; awaiting the synchronous one does no harm.
for (const [name, remove] of Object.entries({ deleteDir, deleteDirAsync })) {
  test(`${name} deletes the whole folder, but nothing behind a link`, async () => {
    await mkdir(join(folder, 'kept'))
    await writeFile(join(folder, 'kept/homework.txt'), 'x')
    await symlink(join(folder, 'kept'), join(folder, 'a/b/link'))
    await remove(join(folder, 'a'))
    expect(existsSync(join(folder, 'a'))).toBe(false)
    expect(existsSync(join(folder, 'kept/homework.txt'))).toBe(true)
    // The folder is gone by now, so this second call checks that a missing one raises no error.
    await remove(join(folder, 'a'))
  })
}
