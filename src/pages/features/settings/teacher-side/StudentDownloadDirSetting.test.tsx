import { afterEach, expect, test, vi } from 'vitest'
import { NormalStudentConfigSender, SettingsStore } from '@pages/stores/settings'
import { click, draw, find } from '@pages/ui-kit/testing/draw'
import { customDir, isNewDir } from './downloadDirChoice'
import { StudentDownloadDirSetting } from './StudentDownloadDirSetting'

afterEach(() => {
  SettingsStore.set({ studentDownloadDirSettingWithNoLogin: undefined })
  vi.restoreAllMocks()
})

for (const [name, stored, edited, isNew] of [
  ['the first choice', undefined, { dirUid: 'documents' }, true],
  ['the same choice', { dirUid: 'documents' }, { dirUid: 'documents' }, false],
  ['a folder in place of a choice', { dirUid: 'documents' }, customDir('/a'), true],
  ['another folder', customDir('/a'), customDir('/b'), true],
  ['the same folder', customDir('/a'), customDir('/a'), false],
  ['no folder', undefined, customDir(''), false],
] as const) {
  test(`students hear of ${name}: ${isNew}`, () => expect(isNewDir(stored, edited)).toBe(isNew))
}

test('a typed folder is kept and sent when it is confirmed, and dropped when not', () => {
  const send = vi.spyOn(NormalStudentConfigSender, 'send').mockResolvedValue()
  const { host } = draw(<StudentDownloadDirSetting />)
  const type = (text: string) => {
    click(host.querySelector('button')!)
    const input = host.querySelector('input')!
    Object.getOwnPropertyDescriptor(HTMLInputElement.prototype, 'value')!.set!.call(input, text)
    input.dispatchEvent(new Event('input', { bubbles: true }))
  }
  expect(host.textContent).toContain('桌面')
  type('/lost')
  click(find('取消'))
  expect(SettingsStore.get().studentDownloadDirSettingWithNoLogin).toBeUndefined()
  type('/lessons')
  click(find('确认'))
  expect(SettingsStore.get().studentDownloadDirSettingWithNoLogin).toEqual(customDir('/lessons'))
  expect(send.mock.calls).toEqual([[['studentStorageDir']]])
})
