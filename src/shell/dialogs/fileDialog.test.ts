/*
 * Checks the file dialogs against real files in a started shell. Listing and judging are called
 * directly, while the other tests open dialog windows and drive their pages with scripts, key
 * events and mouse input. The tests share one shell and one folder, which they only read. The
 * shell also remembers the folder of the last choice, and one dialog below relies on that.
 */
import { mkdir, symlink, writeFile } from 'node:fs/promises'
import { join } from 'node:path'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { startShell } from '../testing/startShell.ts'
import type { Session } from '../control/ControlLink.ts'
import type { Shell, ShellWindow } from '../types.ts'
import { filtersOf } from './answerFileChoosers.ts'
import { judgeChoice } from './judgeChoice.ts'
import { listFolder } from './listFolder.ts'

let shell: Shell
let folder: string
let end: () => Promise<void>

// The names are picked for their order: as plain text "10.txt" would come before "9.txt". The link
// leads to a folder, so it has to be listed among the folders.
beforeAll(async () => {
  const started = await startShell({ 'index.html': '<input type="file" accept=".txt">' })
  ;({ shell, end } = started)
  folder = join(started.folder, 'lessons')
  await mkdir(join(folder, '第2课'), { recursive: true })
  for (const name of ['10.txt', '9.txt', 'b.png']) await writeFile(join(folder, name), '')
  await symlink(join(folder, '第2课'), join(folder, 'link'))
})
afterAll(() => end())

test('a folder lists folders first and numbers by value; a lost one gives the nearest above', async () => {
  const names = (await listFolder(folder)).entries.map(({ name }) => name)
  expect(names).toEqual(['第2课', 'link', '9.txt', '10.txt', 'b.png'])
  // Two levels are missing here, yet the notice must name the path that was asked for and not the
  // level in between.
  expect(await listFolder(join(folder, 'gone/deeper'))).toMatchObject({
    folder,
    notice: `“${folder}/gone/deeper”不存在`,
  })
})

// Each choice is judged without the user's confirmation, which is why the existing b.png leads to
// a question. The last name has only 86 characters, but each takes three bytes in UTF-8, and 258
// is over the limit of 255.
for (const [what, kind, names, expected] of [
  ['a file is chosen', 'open', ['b.png'], { kind: 'done' }],
  ['a folder is entered', 'open', ['第2课'], { kind: 'enter' }],
  ['no name means this folder', 'folder', [], { kind: 'done' }],
  ['a file is no folder', 'folder', ['b.png'], { kind: 'refused' }],
  ['a new name is saved', 'save', ['c.png'], { kind: 'done' }],
  ['an existing file is asked about', 'save', ['b.png'], { kind: 'ask' }],
  ['a path is no file name', 'save', ['../c.png'], { kind: 'refused' }],
  ['a name may have 255 bytes', 'save', ['课'.repeat(86)], { kind: 'refused' }],
] as const) {
  test(`choosing: ${what}`, async () => {
    expect(await judgeChoice(kind, { folder, names: [...names], isSure: false })).toMatchObject(expected)
  })
}

/**
 * Call this before the step that opens the window, since a window announced earlier is missed. It
 * takes one window and then stops listening, and it waits for the page to load so that scripts can
 * run in it.
 */
const nextWindow = () =>
  new Promise<ShellWindow>((resolve) => {
    const off = shell.on('window', (window) => {
      off()
      window.on('load-finished', () => resolve(window))
    })
  })

/**
 * The focused element is looked up again for each key, so a key that moves the focus affects where
 * the next one goes.
 */
const press = (dialog: ShellWindow, ...keys: string[]) =>
  dialog.eval(`for (const key of ${JSON.stringify(keys)})
    document.activeElement.dispatchEvent(new KeyboardEvent('keydown', { key, bubbles: true }))`)

/**
 * Setting the value fires no input event; the Enter that follows is what makes the page take the
 * path.
 */
async function typePath(dialog: ShellWindow, path: string) {
  await dialog.eval(`document.querySelector('header input').focus()`)
  await dialog.eval(`document.activeElement.value = ${JSON.stringify(path)}`)
  await press(dialog, 'Enter')
}

test('the user picks files with the keyboard, and leaves without a choice', async () => {
  const opened = nextWindow()
  const filters = [{ name: '文本', extensions: ['txt'] }]
  const chosen = shell.dialogs.open({ title: '选择文件', defaultPath: folder, filters })
  const dialog = await opened
  const rows = `[...document.querySelectorAll('.row')].map((row) => row.textContent)`
  // The filter leaves out b.png but no folders. The rows are polled for because they may appear
  // after the page has loaded.
  await expect.poll(() => dialog.eval(rows)).toEqual(['第2课', 'link', '9.txt', '10.txt'])
  expect(await dialog.eval('document.title')).toBe('选择文件')
  // Of the four rows only "10.txt" begins with 1, so typing that character selects it.
  await press(dialog, '1', 'Enter')
  expect(await chosen).toEqual([join(folder, '10.txt')])

  const again = nextWindow()
  const typed = shell.dialogs.open({ defaultPath: folder })
  const other = await again
  await expect.poll(() => other.eval(rows)).toContain('b.png')
  await typePath(other, join(folder, 'b.png'))
  expect(await typed).toEqual([join(folder, 'b.png')])

  const third = nextWindow()
  // Without a default path the dialog starts in the folder of the last choice, here the one that
  // held b.png.
  const several = shell.dialogs.open({ properties: ['openFile', 'multiSelections'] })
  const last = await third
  // It begins where the last one ended.
  await expect.poll(() => last.eval(rows)).toContain('b.png')
  await last.eval(`document.activeElement.dispatchEvent(
    new KeyboardEvent('keydown', { key: 'a', ctrlKey: true, bubbles: true }))`)
  await press(last, 'Enter')
  // The three are 9.txt, 10.txt and b.png. Had the folder or the link been among the chosen names,
  // the dialog would have entered it instead of ending.
  expect(await several).toHaveLength(3)

  const next = nextWindow()
  const saved = shell.dialogs.save({ defaultPath: join(folder, 'b.png') })
  // Destroying the window skips the page's own cancel, so this covers the path through the
  // 'closed' event.
  await (await next).destroy()
  expect(await saved).toBeUndefined()
})

test('a dialog that is no longer wanted closes without a choice', async () => {
  const closing = new AbortController()
  const opened = nextWindow()
  const chosen = shell.dialogs.open({ signal: closing.signal })
  const dialog = await opened
  closing.abort()
  expect(await chosen).toEqual([])
  // The promise resolves before the window is destroyed, so its disappearance has to be polled
  // for.
  await expect.poll(() => shell.windows.has(dialog.id)).toBe(false)
})

test('a double click enters a folder', async () => {
  const opened = nextWindow()
  void shell.dialogs.open({ defaultPath: folder })
  const dialog = await opened
  const names = `[...document.querySelectorAll('.row')].map((row) => row.textContent)`
  await expect.poll(() => dialog.eval(names)).toContain('第2课')
  // A point 9 pixels inside the top left corner of the first row, which is "第2课" because folders
  // come first.
  const place = await dialog.eval(`(({ x, y }) => ({ x: x + 9, y: y + 9 }))(
    document.querySelector('.row').getBoundingClientRect())`)
  // The cast reaches the window's browser session, through which mouse input goes to the browser
  // itself instead of being dispatched as events by a script.
  const { page: hand } = dialog as unknown as { page: Session }
  // A double click is two full pairs of press and release, the second with a click count of 2.
  for (const clickCount of [1, 2]) {
    for (const type of ['mousePressed', 'mouseReleased'] as const)
      await hand.send('Input.dispatchMouseEvent', {
        type,
        ...(place as { x: number; y: number }),
        button: 'left',
        clickCount,
      })
  }
  // The entered folder has nothing in it, so an empty list shows that the click worked.
  await expect.poll(() => dialog.eval(names)).toEqual([])
  await dialog.destroy()
})

test('the file field of a page is filled from the same dialog', async () => {
  const page = await shell.open({ url: 'index.html' })
  await new Promise<void>((resolve) => page.on('load-finished', resolve))
  const opened = nextWindow()
  await page.eval(`document.querySelector('input').click()`)
  const dialog = await opened
  // The path is typed only once the field holds a value, which shows that the page has filled it
  // in.
  await expect.poll(() => dialog.eval(`document.querySelector('header input')?.value`)).toBeTruthy()
  await typePath(dialog, join(folder, '9.txt'))
  await expect.poll(() => page.eval(`document.querySelector('input').files[0]?.name`)).toBe('9.txt')
  expect(filtersOf('.txt, image/*')[0].extensions).toEqual(expect.arrayContaining(['txt', 'png', 'jpg']))
})
