import { expect, test } from 'vitest'
import { ProcessListType } from '@pages/classroom'
import { bindStore, draftMiddleware, MemoryStorage } from '..'
import { TestLink } from '../global/testing/openTestStore'
import { createDeviceControl } from './createDeviceControl'
import { createDeviceControlService } from './deviceControlService'
import { displayName, toProcessInfo } from './processInfo'
import type { DeviceControlState } from './types'

const report = (procName: string, appName = procName) => ({ procName, sign: '.s', appName })
const app = (procName: string) => toProcessInfo(report(procName), [])
const devices = [{ teachingDeviceUid: 'dev-1' }]

function openControl({ isOn = true, ...lists }: Partial<DeviceControlState> & { isOn?: boolean } = {}) {
  const store = bindStore(new MemoryStorage(), draftMiddleware(createDeviceControl))
  store.set(lists)
  const ws = new TestLink()
  const forStudentSetting = { whiteAppListEnabled: isOn, whiteSiteListEnabled: isOn } as never
  const service = createDeviceControlService({ ws, settings: () => ({ forStudentSetting }), lists: store.get })
  return { store, service, ws, sent: () => ws.calls.map(({ method }) => method.replace('teacher.devctrl.', '')) }
}

test('applications are listed once, the allowed ones first', () => {
  const { store } = openControl({
    localProcessInfoList: [app('paint')],
    processInfoList: [app('chess'), app('writer'), app('paint')],
    appWhiteKeyList: ['gone.s', 'writer.s', 'chess.s'],
  })
  const types = store
    .get()
    .getFullProcessList()
    .map(({ procName, type }) => [procName, type])
  const { whiteList, blackList } = ProcessListType
  expect(types).toEqual([
    ['chess', whiteList],
    ['writer', whiteList],
    ['paint', blackList],
  ])
  expect(
    store
      .get()
      .getSelectedProcessList()
      .map(({ procName }) => procName),
  ).toEqual(['writer', 'chess'])
})

test('applications of the same name are told apart', () => {
  const list = [report('a.exe', '画图'), report('b.exe', '画图'), report('c.exe', '象棋')]
  const names = list.map((entry) => displayName(toProcessInfo(entry, list)))
  expect(names).toEqual(['画图 （a.exe）', '画图 （b.exe）', '象棋'])
})

for (const [name, state, addressed, sent] of [
  ['switched off', { isOn: false }, devices, ['stopProcessControl', 'stopNetworkControl']],
  ['without a list', {}, devices, ['startProcessControl', 'startNetworkControl', 'sendNetworkPolicyToStudent']],
  [
    'with lists',
    { localProcessInfoList: [app('paint')], appWhiteKeyList: ['paint.s'] },
    devices,
    ['startProcessControl', 'sendProcessPolicyToStudent', 'startNetworkControl', 'sendNetworkPolicyToStudent'],
  ],
  ['with nobody online', {}, [], ['startProcessControl', 'startNetworkControl']],
] as const) {
  test(`what devices are told of a control ${name}`, async () => {
    const { service, sent: calls } = openControl(state as never)
    await service.sendProcessControlEnabled([...addressed])
    await service.sendNetworkControlEnabled([...addressed])
    expect(calls()).toEqual(sent)
  })
}

test('devices get the addresses of websites only', async () => {
  const { service, ws } = openControl({
    webSiteWhiteList: [
      { url: 'a.com', desc: '甲', id: '1' },
      { url: '', desc: '乙' },
    ],
  })
  await service.setWebSiteListToDevices(devices)
  expect(ws.calls[0].param).toEqual({ students: devices, urlInfo: [{ url: 'a.com', id: '' }] })
})
