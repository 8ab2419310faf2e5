import { SettingsStore } from '@pages/stores/settings'
import { Checkbox, Tooltip } from '@pages/ui-kit'
import { SettingsBlock, SettingsRow } from '../SettingsRow'

export function RemoteControlSettings({ isDebugging }: { isDebugging: boolean }) {
  const clipboard = SettingsStore(({ remoteControlSetting }) => remoteControlSetting.clipboard)
  const change = (setting: Partial<typeof clipboard>) =>
    SettingsStore.set({ remoteControlSetting: { clipboard: { ...clipboard, ...setting } } })
  return (
    <SettingsBlock>
      <SettingsRow title="远程控制">
        <Tooltip placement="bottomRight" title="勾选后，远程控制支持同步剪贴板文本、复制/粘贴文件（单次限制 1G）">
          <div>
            <Checkbox checked={clipboard.sync !== false} onChange={(sync) => change({ sync })}>
              同步剪贴板内容
            </Checkbox>
          </div>
        </Tooltip>
      </SettingsRow>
      {isDebugging && (
        <>
          <SettingsRow>
            <Checkbox checked={clipboard.receive} onChange={(receive) => change({ receive })}>
              接收剪贴板文本
            </Checkbox>
          </SettingsRow>
          <SettingsRow>
            <Checkbox checked={clipboard.send} onChange={(send) => change({ send })}>
              发送剪贴板文本
            </Checkbox>
          </SettingsRow>
        </>
      )}
    </SettingsBlock>
  )
}
