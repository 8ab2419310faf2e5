import { WindowKey } from '@shared/window-keys'
import { LoggerClient } from '@pages/channels'
import { DeviceControlService, DeviceControlStore } from '@pages/stores/device-control'
import { GlobalStore } from '@pages/stores/global'
import { SettingsStore } from '@pages/stores/settings'
import { Button, Checkbox, showMessage } from '@pages/ui-kit'
import { ChildWindowManager } from '@pages/window-system'
import { SettingsBlock, SettingsHint, SettingsRow } from '../SettingsRow'
import styles from './WhiteListSettings.module.css'

const onlineDevices = () => GlobalStore.get().getOnlineDevices()
const logFailure = (error: unknown) => LoggerClient.error('[settings]', 'white list', error)

const openList = (type: 'application_white_list' | 'site_white_list') =>
  ChildWindowManager.getInstance().show(WindowKey.control, { type })

/** What student devices may run and visit. */
export function WhiteListSettings() {
  const { whiteAppListEnabled, whiteSiteListEnabled } = SettingsStore(({ forStudentSetting }) => forStudentSetting)
  const hasApplications = DeviceControlStore((control) => control.getFullProcessList().length > 0)
  const hasWebSites = DeviceControlStore((control) => control.webSiteWhiteList.length > 0)

  function controlApplications(checked: boolean) {
    SettingsStore.get().setWhiteAppListEnabled(checked)
    DeviceControlService.sendProcessControlEnabled(onlineDevices()).catch(logFailure)
  }
  function controlWebSites(checked: boolean) {
    SettingsStore.get().setWhiteSiteListEnabled(checked)
    DeviceControlService.sendNetworkControlEnabled(onlineDevices()).catch(logFailure)
  }
  function openApplications() {
    // The first list comes from a student device.
    if (hasApplications || onlineDevices().length > 0) openList('application_white_list')
    else showMessage({ msg: '请开启授课并确保一台学生机在线' })
  }

  return (
    <SettingsBlock>
      <SettingsRow title="白名单设置">
        <div className={styles.list}>
          <Checkbox checked={whiteAppListEnabled} onChange={controlApplications}>
            应用程序白名单
          </Checkbox>
          {whiteAppListEnabled && <ListLink hasList={hasApplications} onClick={openApplications} />}
        </div>
        <SettingsHint>首次设置需开启授课且有一台学生机在线</SettingsHint>
      </SettingsRow>
      <SettingsRow>
        <div className={styles.list}>
          <Checkbox checked={whiteSiteListEnabled} onChange={controlWebSites}>
            网址白名单
          </Checkbox>
          {whiteSiteListEnabled && <ListLink hasList={hasWebSites} onClick={() => openList('site_white_list')} />}
        </div>
      </SettingsRow>
    </SettingsBlock>
  )
}

const ListLink = ({ hasList, onClick }: { hasList: boolean; onClick: () => void }) => (
  <Button type="link" className={styles.link} onClick={onClick}>
    {hasList ? '去修改' : '去设置'}
  </Button>
)
