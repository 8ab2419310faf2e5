import { flushSync } from 'react-dom'
import { afterEach, expect, onTestFinished, test, vi } from 'vitest'
import { FileOpenClient } from '@pages/channels'
import { completeAddress, isWebSite } from '@pages/features/shared'
import { click, draw, find } from '@pages/ui-kit/testing/draw'
import { openTestClass } from '../testing/openTestClass'
import { RemoteAppLaunchFlow } from './applications/RemoteAppLaunchFlow'
import { CustomCommandModal } from './manual-commands/CustomCommandModal'
import { runManualCommand } from './manual-commands/runManualCommand'
import { RemoteCommandMenu } from './RemoteCommandMenu'
import { type OpenedPage, teachingRemoteCommandStore } from './remoteCommandStore'
import { RemoteOpenWebPageModal } from './web-pages/RemoteOpenWebPageModal'

const store = () => teachingRemoteCommandStore.get()
const page = (id: string): OpenedPage => ({ id, url: `https://${id}.org`, desc: id })
const text = () => document.body.textContent

afterEach(() =>
  teachingRemoteCommandStore.set({ historyWebSiteList: [], historyManualRunAppList: [], remoteAppList: [] }),
)

function type(input: HTMLInputElement, value: string) {
  Object.getOwnPropertyDescriptor(HTMLInputElement.prototype, 'value')!.set!.call(input, value)
  flushSync(() => input.dispatchEvent(new Event('input', { bubbles: true })))
}

for (const [typed, sent] of [
  ['example.org', 'https://example.org'],
  ['//example.org/a', 'https://example.org/a'],
  ['http://10.0.0.1', 'http://10.0.0.1'],
  ['HTTPS://example.org', 'HTTPS://example.org'],
]) {
  test(`students open ${sent} for ${typed}`, () => expect(completeAddress(typed)).toBe(sent))
}
test('what no browser could open is no website', () =>
  expect(['example.org/a b', '*.example.org', 'foo bar', 'javascript:alert(1)'].map(isWebSite)).toEqual([
    true,
    true,
    false,
    false,
  ]))

test('pages open on all devices online and head the history; empty rows are dropped', async () => {
  teachingRemoteCommandStore.set({ historyWebSiteList: Array.from({ length: 20 }, (_, index) => page(`old${index}`)) })
  const { selection, call } = openTestClass()
  const onClose = vi.fn()
  draw(<RemoteOpenWebPageModal selection={selection} onClose={onClose} />)
  expect(text()).toContain('所有学生设备需打开的网址')
  expect(find('远程打开').getAttribute('aria-disabled')).toBe('true')
  click('新增网址')
  click('新增网址')
  const fields = document.querySelectorAll<HTMLInputElement>('input[placeholder^=请输入网址]')
  type(fields[0], 'one.org')
  type(fields[2], ' two.org ')
  click('远程打开')
  await vi.waitFor(() => expect(onClose).toHaveBeenCalled())
  expect(call).toHaveBeenCalledWith('teacher.remoteControl.openUrl', {
    students: [{ teachingDeviceUid: 'a' }, { teachingDeviceUid: 'b' }],
    urls: [expect.objectContaining({ url: 'https://one.org' }), expect.objectContaining({ url: 'https://two.org' })],
  })
  expect(store().historyWebSiteList).toHaveLength(20)
  expect(
    store()
      .historyWebSiteList.slice(0, 3)
      .map(({ url }) => url),
  ).toEqual(['https://one.org', 'https://two.org', 'https://old0.org'])
})

test('what is on its way when the teacher leaves a dialog changes nothing in the next one', async () => {
  vi.stubGlobal('GLOBAL_VARS', { platform: 'linux' })
  onTestFinished(() => void vi.unstubAllGlobals())
  const { selection, select, call } = openTestClass()
  draw(<RemoteCommandMenu selection={selection} />)
  async function choose(command: string) {
    click('远程命令')
    click(await vi.waitFor(() => find(command)))
  }
  async function typePage(url: string) {
    await choose('远程打开网页')
    type(document.querySelector('input[placeholder^=请输入网址]')!, url)
  }
  let choosePicture = (_path: string) => {}
  vi.spyOn(FileOpenClient, 'selectOneImage').mockReturnValue(new Promise((resolve) => (choosePicture = resolve)))
  await choose('远程设置壁纸')
  let arrive = () => {}
  call.mockReturnValueOnce(new Promise((resolve) => (arrive = () => resolve({ apps: [] }))))
  await typePage('one.org')
  click('远程打开')
  click('取 消')
  select('b')
  await typePage('two.org')
  choosePicture('/sky.png')
  arrive()
  await vi.waitFor(() => expect(text()).toContain('打开成功'))
  await vi.waitFor(() => expect(text()).toContain('远程设置学生壁纸'))
  await new Promise((resolve) => setTimeout(resolve))
  expect(document.querySelector<HTMLInputElement>('input[placeholder^=请输入网址]')?.value).toBe('two.org')
  click('远程打开')
  expect(call).toHaveBeenLastCalledWith('teacher.remoteControl.openUrl', {
    students: [{ teachingDeviceUid: 'b' }],
    urls: [expect.objectContaining({ url: 'https://two.org' })],
  })
})

test('the history goes with its last page', async () => {
  teachingRemoteCommandStore.set({ historyWebSiteList: [page('one')] })
  draw(<RemoteOpenWebPageModal selection={openTestClass().selection} onClose={() => {}} />)
  click('历史记录')
  expect(text()).toContain('最近20条历史记录')
  const [, remove] = document.querySelectorAll('button[title=删除]')
  click(remove)
  await vi.waitFor(() => expect(text()).not.toContain('历史记录'))
})

test('five applications can be started at once, and the dialog stays when that fails', async () => {
  const { selection, select, call } = openTestClass()
  select('c')
  const names = ['desktop', 'a1', 'a2', 'a3', 'a4', 'a5', 'a6']
  call.mockResolvedValueOnce({ apps: names.map((name) => ({ name, path: `/bin/${name}`, isWinApp: false })) })
  const onClose = vi.fn()
  draw(<RemoteAppLaunchFlow selection={selection} onClose={onClose} />)
  await vi.waitFor(() => expect(text()).toContain('a6'))
  expect(text()).not.toContain('desktop')
  const boxes = [...document.querySelectorAll('[role=checkbox]')]
  for (const box of boxes) click(box)
  expect(boxes.map((box) => box.getAttribute('aria-checked'))).toEqual([...Array(5).fill('true'), 'false'])

  call.mockRejectedValueOnce(new Error('closed'))
  click('远程启动')
  await vi.waitFor(() => expect(text()).toContain('启动失败'))
  expect(onClose).not.toHaveBeenCalled()
  click('远程启动')
  await vi.waitFor(() => expect(onClose).toHaveBeenCalled())
  expect(call).toHaveBeenLastCalledWith('teacher.remoteControl.openAPP', {
    students: [{ teachingDeviceUid: 'c' }],
    apps: names.slice(1, 6).map((name) => ({ name, path: `/bin/${name}`, isWinApp: false })),
  })
})

test('what is typed while a program is looked for stays', async () => {
  const { selection } = openTestClass()
  let choose = (_paths: string[]) => {}
  vi.spyOn(FileOpenClient, 'showOpenDialog').mockReturnValue(new Promise((resolve) => (choose = resolve)))
  draw(<CustomCommandModal selection={selection} onClose={() => {}} />)
  const [path, name] = document.querySelectorAll('input')
  click('浏 览')
  type(name, '记事本')
  choose(['C:\\notepad.exe'])
  await vi.waitFor(() => expect(path.value).toBe('C:\\notepad.exe'))
  expect(name.value).toBe('记事本')
})

test('a command goes out encoded and is kept as it was typed, unless it failed', async () => {
  const { forward } = openTestClass()
  const command = { path: 'C:\\我的 程序.exe', name: '程序', runmode: '2' }
  forward.mockRejectedValueOnce(new Error('closed'))
  await runManualCommand([], command)
  expect(store().historyManualRunAppList).toEqual([])
  expect(await runManualCommand([], command)).toBe(true)
  expect(forward).toHaveBeenLastCalledWith('teacher.remoteControl.manualOpenApp', ['a', 'b'], {
    apps: [{ path: encodeURIComponent(command.path), name: '程序', args: '', window: 2 }],
  })
  expect(store().historyManualRunAppList).toEqual([{ ...command, uid: expect.any(String) }])
})
