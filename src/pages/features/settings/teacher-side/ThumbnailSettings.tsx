import { ScreenConfigType, ScreenFps } from '@pages/classroom'
import { SettingsStore } from '@pages/stores/settings'
import { Radio, RadioGroup } from '@pages/ui-kit'
import { SettingsBlock, SettingsRow } from '../SettingsRow'

const resolutions = [
  [ScreenConfigType.llowList, '极低'],
  [ScreenConfigType.lowList, '低'],
  [ScreenConfigType.list, '标准'],
  [ScreenConfigType.hightList, '高'],
] as const

const frameRates = [
  [ScreenFps.low, '低'],
  [ScreenFps.normal, '正常'],
  [ScreenFps.medium, '中等'],
  [ScreenFps.high, '高'],
] as const

/** For developers: how the students' screens are captured for the wall, until the app ends. */
export function ThumbnailSettings() {
  const settings = SettingsStore(({ debugSetting }) => debugSetting)
  const change = (setting: Partial<typeof settings>) => SettingsStore.set({ debugSetting: { ...settings, ...setting } })
  return (
    <SettingsBlock>
      <SettingsRow title="小屏幕画质">
        <RadioGroup value={settings.screenResolution} onChange={(screenResolution) => change({ screenResolution })}>
          {resolutions.map(([value, name]) => (
            <Radio key={value} value={value}>
              {name}
            </Radio>
          ))}
        </RadioGroup>
      </SettingsRow>
      <SettingsRow title="小屏幕 FPS">
        <RadioGroup value={settings.scrrenFPS} onChange={(scrrenFPS) => change({ scrrenFPS })}>
          {frameRates.map(([value, name]) => (
            <Radio key={value} value={value}>
              {name}
            </Radio>
          ))}
        </RadioGroup>
      </SettingsRow>
    </SettingsBlock>
  )
}
