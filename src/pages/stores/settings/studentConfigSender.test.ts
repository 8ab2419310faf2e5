import { afterEach, expect, test, vi } from 'vitest'
import type { TeachingDevice } from '@pages/classroom'
import { createSettings } from './createSettings'
import { createStudentConfigSender, StudentConfigType } from './studentConfigSender'
import { StudentDirType } from './studentDirChoices'
import type { SettingsState, SettingsStoreState } from './types'

afterEach(() => vi.unstubAllGlobals())

const defaults: SettingsState = createSettings({} as never)(
  {} as never as Parameters<ReturnType<typeof createSettings>>[0],
)

function senderWith(settings: Partial<SettingsStoreState>, online = ['dev-01']) {
  const ws = { call: vi.fn(async () => {}) }
  const ykr = { forwardToStudent: vi.fn(async () => {}) }
  const sender = createStudentConfigSender({
    settings: () => ({ ...defaults, ...settings }),
    onlineDevices: () => online.map((teachingDeviceUid) => ({ teachingDeviceUid }) as TeachingDevice),
    ws,
    ykr,
    logger: { error() {} },
  })
  return { sender, ws, ykr }
}

test('all settings go to the online devices in one message, the password in a call of its own', async () => {
  const forStudentSetting = { ...defaults.forStudentSetting, displayBindInfo: true, studentUninstallPassword: 's3cret' }
  const { sender, ws, ykr } = senderWith({ forStudentSetting })
  await sender.sendAll()
  const entry = (configType: string, enable: boolean) => ({ [configType]: { configType, data: { enable } } })
  expect(ykr.forwardToStudent.mock.calls).toEqual([
    [
      'student.config.normal',
      ['dev-01'],
      {
        ...entry('offlineBlackScreenConfig', false),
        ...entry('displayBindInfo', true),
        ...entry('handsUp', false),
        ...entry('USBControl', false),
        ...entry('deleteHomework', true),
        ...entry('exams', false),
      },
    ],
  ])
  const students = [{ teachingDeviceUid: 'dev-01' }]
  expect(ws.call.mock.calls).toEqual([['base.uninstall.setPassword', { password: 's3cret', students }]])
})

for (const [name, platform, dir, sent] of [
  ['a fixed choice', 'linux', { dirUid: 'desktop' }, { dirName: '桌面', dirUid: 'desktop', type: '2' }],
  ['a drive on Windows', 'win32', { dirUid: 'D:' }, { dirName: 'D盘', dirUid: 'D:', type: '1' }],
  ['a drive elsewhere', 'linux', { dirUid: 'D:' }, undefined],
  [
    'a folder of their own',
    'linux',
    { dirUid: '/a', dirPath: '/a', dirType: StudentDirType.custom },
    { type: '3', dirUid: 'custom', dirPath: '/a' },
  ],
  ['none', 'linux', undefined, undefined],
] as const) {
  test(`students store what they are sent in ${name}`, async () => {
    vi.stubGlobal('GLOBAL_VARS', { platform })
    const { sender, ykr } = senderWith({ studentDownloadDirSettingWithNoLogin: dir })
    await sender.send([StudentConfigType.studentStorage])
    const messages = ykr.forwardToStudent.mock.calls.map((call) => (call as unknown[])[2])
    expect(messages).toEqual(sent ? [{ studentStorageDir: { configType: 'studentStorageDir', data: sent } }] : [])
  })
}

test('with nobody online, or no password, nothing is sent', async () => {
  const away = senderWith({}, [])
  await away.sender.sendAll()
  const { sender, ws, ykr } = senderWith({})
  await sender.send([StudentConfigType.uninstall])
  for (const mock of [away.ws.call, away.ykr.forwardToStudent, ws.call, ykr.forwardToStudent]) {
    expect(mock).not.toHaveBeenCalled()
  }
})
