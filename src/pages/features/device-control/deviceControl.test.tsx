import { flushSync } from 'react-dom'
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { DeviceStatus, type TeachingDevice } from '@pages/classroom'
import { FileOpenClient, MervikClient, WsClient } from '@pages/channels'
import { type DeviceControlState, DeviceControlStore } from '@pages/stores/device-control'
import { GlobalStore } from '@pages/stores/global'
import { SettingsStore } from '@pages/stores/settings'
import { click, draw, find } from '@pages/ui-kit/testing/draw'
import { openTestWindow } from '@pages/window-system/testing/openTestWindow'
import { WindowKey } from '@shared/window-keys'
import { ControlView, showView } from './controlViews'
import DeviceControlWindow from './DeviceControlWindow'

const app = (procName: string, appName: string) => ({ procName, sign: '.s', appName, icoPath: '' })
const device = { teachingDeviceUid: 'dev-1', deviceStatus: DeviceStatus.connected } as TeachingDevice
const lists = () => DeviceControlStore.get()

let call: ReturnType<typeof vi.fn>
beforeEach(() => {
  DeviceControlStore.set({
    violations: { records: [], teachingUid: '' },
    appWhiteKeyList: [],
    localProcessInfoList: [],
    processInfoList: [],
    webSiteWhiteList: [],
  })
  GlobalStore.set({ teachingDevices: [device], inClassInfo: { teachingUid: 't-1' } as never })
  SettingsStore.set({ forStudentSetting: { whiteAppListEnabled: true, whiteSiteListEnabled: true } as never })
  call = vi.fn(async (method: string): Promise<unknown> =>
    method.endsWith('getStudentProcessList')
      ? { status: 0, processList: [app('writer', '文档编辑'), app('chess', '国际象棋')] }
      : app('paint.exe', '画图'),
  )
  const spies = [
    vi.spyOn(WsClient, 'call').mockImplementation(call as never),
    vi.spyOn(MervikClient, 'push').mockImplementation(() => {}),
    vi.spyOn(FileOpenClient, 'showOpenDialog').mockResolvedValue(['C:\\paint.exe']),
  ]
  onTestFinished(() => {
    spies.forEach((spy) => spy.mockRestore())
    GlobalStore.set({ teachingDevices: [], inClassInfo: null })
  })
})

function open(type: ControlView) {
  onTestFinished(openTestWindow({ cKey: WindowKey.control, extraState: { type } }).close)
  return draw(<DeviceControlWindow />)
}

const text = () => document.body.textContent
const sent = (method: string) => call.mock.calls.filter(([name]) => name.endsWith(method)).map(([, param]) => param)

function type(input: HTMLInputElement, value: string) {
  Object.getOwnPropertyDescriptor(HTMLInputElement.prototype, 'value')!.set!.call(input, value)
  flushSync(() => input.dispatchEvent(new Event('input', { bubbles: true })))
}

test('websites are saved and sent; one that is listed already is not taken', () => {
  DeviceControlStore.set({ webSiteWhiteList: [{ url: 'a.com', desc: '', id: '1' }] })
  const { host } = open(ControlView.webSites)
  click('新增网址')
  const field = () => [...host.querySelectorAll<HTMLInputElement>('input[placeholder^=请输入网址]')].at(-1)!
  for (const typed of ['a.co', 'a.com']) type(field(), typed)
  expect(text()).toContain('输入内容已存在')
  click('确 定')
  expect(lists().webSiteWhiteList).toEqual([{ url: 'a.com', desc: '', id: '1' }])
  type(field(), 'a.com/news ')
  expect(text()).not.toContain('输入内容已存在')
  click('确 定')
  expect(sent('sendNetworkPolicyToStudent').at(-1)).toMatchObject({
    urlInfo: [{ url: 'a.com' }, { url: 'a.com/news' }],
  })
})

test('websites that are being typed give way to another list only when the teacher gives them up', async () => {
  const { host } = open(ControlView.webSites)
  const typed = () => host.querySelector<HTMLInputElement>('input[placeholder^=请输入网址]')?.value
  type(host.querySelector('input')!, 'a.com')
  for (const [answer, left] of [
    ['继续编辑', 'a.com'],
    ['放 弃', undefined],
  ] as const) {
    flushSync(() => showView(ControlView.applications))
    expect(typed()).toBe('a.com')
    await vi.waitFor(() => click(answer))
    await vi.waitFor(() => expect(typed()).toBe(left))
  }
})

test('the teacher allows applications of a student device, and adds one from this computer', async () => {
  open(ControlView.applications)
  await vi.waitFor(() => expect(text()).toContain('国际象棋'))
  click('添加应用程序')
  await vi.waitFor(() => expect(text()).toContain('画图'))
  for (const name of ['文档编辑', '画图']) click(find(name))
  click('确 定(2)')
  expect(lists()).toMatchObject({ appWhiteKeyList: ['paint.exe.s', 'writer.s'], processInfoList: [{}, {}] })
  const [{ processList }] = sent('sendProcessPolicyToStudent')
  expect(processList.map(({ procName, type: kind }: any) => [procName, kind])).toEqual([
    ['paint.exe', 1],
    ['writer', 1],
    ['chess', 0],
  ])
})

test('an application that is ticked and unticked leaves nothing to ask about', async () => {
  open(ControlView.applications)
  await vi.waitFor(() => expect(text()).toContain('国际象棋'))
  for (const ticked of [1, 0]) {
    click(find('国际象棋'))
    await vi.waitFor(() => expect(text()).toContain(`已选 ${ticked} 个`))
  }
  showView(ControlView.webSites)
  await vi.waitFor(() => expect(text()).toContain('新增网址'))
})

test('the dialog that chooses an application goes with its window', async () => {
  const choose = vi.mocked(FileOpenClient.showOpenDialog)
  const close = vi.spyOn(FileOpenClient, 'closeOpenDialog').mockImplementation(() => {})
  onTestFinished(() => close.mockRestore())
  open(ControlView.applications)
  await vi.waitFor(() => expect(text()).toContain('国际象棋'))
  click('添加应用程序')
  expect(close).not.toHaveBeenCalled()
  window.dispatchEvent(new Event('pagehide'))
  expect(close).toHaveBeenCalledWith(choose.mock.lastCall![0].dialogId)
})

test('applications that students have run against the rules are allowed and forbidden', () => {
  const record = {
    ...app('chess', '国际象棋'),
    key: 'chess.s',
    teachingDeviceUid: 'dev-1',
    names: ['陈一诺'],
    ips: ['.11'],
  }
  const violations: DeviceControlState['violations'] = { teachingUid: 't-1', records: [record] }
  DeviceControlStore.set({ violations, processInfoList: [record] })
  open(ControlView.applications)
  click('违规记录')
  click('取消禁用')
  expect(lists().appWhiteKeyList).toEqual(['chess.s'])
  return vi.waitFor(() => {
    click('禁用')
    expect(lists()).toMatchObject({ appWhiteKeyList: [], localProcessInfoList: [{ key: 'chess.s' }] })
  })
})
