import { WindowKey } from '@shared/window-keys'
import { openWebPage, webPages } from '@pages/features/shared'
import { GlobalStore } from '@pages/stores/global'
import { Button, Dropdown, ToolIcon } from '@pages/ui-kit'
import { ChildWindowManager } from '@pages/window-system'
import styles from './SettingDropMenu.module.css'

const openPage = (url: string) => () => void openWebPage(url)

const entries: Record<string, () => void> = {
  Brenthal管理平台: openPage(webPages.deviceManagementPlatformUrl),
  功能设置: () => ChildWindowManager.getInstance().show(WindowKey.settings),
  设备绑定: () => GlobalStore.get().toggleDeviceBindModalVisible(true),
  帮助文档: openPage(webPages.helpDocUrl),
}

const items = Object.keys(entries).map((label) => ({ key: label, label }))

/** Beside the button, its last entry level with it. */
const besideButton = { points: ['bl', 'br'], offset: [8, 0] }

export const SettingDropMenu = () => (
  <Dropdown trigger={['click']} align={besideButton} menu={{ items, onClick: ({ key }) => entries[key]() }}>
    <Button type="text" className={styles.button} title="设置">
      <ToolIcon name="gear-six" />
    </Button>
  </Dropdown>
)
