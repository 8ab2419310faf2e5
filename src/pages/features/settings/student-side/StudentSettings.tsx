import { MervikClient } from '@pages/channels'
import { GlobalStore } from '@pages/stores/global'
import { NormalStudentConfigSender, SettingsStore, StudentConfigType } from '@pages/stores/settings'
import { Checkbox } from '@pages/ui-kit'
import { SettingsBlock, SettingsHint, SettingsRow } from '../SettingsRow'
import { UninstallPasswordSetting } from './UninstallPasswordSetting'
import { WhiteListSettings } from './WhiteListSettings'

/** Devices that come online later get all settings from the class. */
const tellStudents = (type: StudentConfigType) => void NormalStudentConfigSender.send([type])

export function StudentSettings() {
  const isNoLoginMode = GlobalStore((state) => state.isNoLoginMode())
  const settings = SettingsStore(({ forStudentSetting }) => forStudentSetting)
  const { setBlackscreenAfterOffline, setDisplayInfo, setHandsUp, setUSBControl } = SettingsStore.get()

  function blackScreenOffline(checked: boolean) {
    if (checked) MervikClient.push('offline_black_screen')
    setBlackscreenAfterOffline(checked)
    tellStudents(StudentConfigType.offlineBlackScreenConfig)
  }
  function protectHomework(checked: boolean) {
    SettingsStore.set((draft) => {
      draft.forStudentSetting.studentDeleteHomeworkDisable = checked
    })
    tellStudents(StudentConfigType.deleteHomework)
  }
  function showBindInfo(checked: boolean) {
    setDisplayInfo(checked)
    tellStudents(StudentConfigType.displayBindInfo)
  }
  function allowHandsUp(checked: boolean) {
    setHandsUp(checked)
    tellStudents(StudentConfigType.handsUp)
  }
  function forbidUsb(checked: boolean) {
    setUSBControl(checked)
    tellStudents(StudentConfigType.USBControl)
  }

  return (
    <>
      <SettingsBlock>
        <SettingsRow title="黑屏设置">
          <Checkbox checked={settings.blackscreenAfterOffline} onChange={blackScreenOffline}>
            学生设备断网后显示黑屏
          </Checkbox>
          <SettingsHint>勾选后，当前离线设备需在恢复连接后才能生效</SettingsHint>
        </SettingsRow>
      </SettingsBlock>
      <WhiteListSettings />
      <SettingsBlock>
        <SettingsRow title="作业设置">
          <Checkbox checked={Boolean(settings.studentDeleteHomeworkDisable)} onChange={protectHomework}>
            学生无法删除作业
          </Checkbox>
        </SettingsRow>
      </SettingsBlock>
      <SettingsBlock>
        <SettingsRow title="显示设置">
          <Checkbox checked={settings.displayBindInfo} onChange={showBindInfo}>
            学生设备上显示姓名和设备IP
          </Checkbox>
        </SettingsRow>
      </SettingsBlock>
      <SettingsBlock>
        <SettingsRow title="举手设置">
          <Checkbox checked={Boolean(settings.studentHandsUpEnabled)} onChange={allowHandsUp}>
            学生可点击 【Scroll Lock】键举手
          </Checkbox>
        </SettingsRow>
      </SettingsBlock>
      <SettingsBlock>
        <SettingsRow title="USB 设置">
          <Checkbox checked={Boolean(settings.USBControlEnable)} onChange={forbidUsb}>
            禁用 USB
          </Checkbox>
        </SettingsRow>
      </SettingsBlock>
      {!isNoLoginMode && (
        <SettingsBlock>
          <SettingsRow title="卸载密码设置">
            <UninstallPasswordSetting />
            <SettingsHint underCheckbox={false}>密码将对本设备所在机房的学生端生效</SettingsHint>
          </SettingsRow>
        </SettingsBlock>
      )}
    </>
  )
}
