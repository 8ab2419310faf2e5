/*
 * Guides a teacher through two steps, first binding this computer by QR code and then the
 * students' devices. The poll refreshes the binding in the global store, and the bound flag there
 * moves the guide on, without a button for the first step.
 */
import { Steps } from 'antd'
import { noLoginMode } from '@pages/session'
import { GlobalStore } from '@pages/stores/global'
import { Button } from '@pages/ui-kit'
import { DeviceBindQrCode } from './DeviceBindQrCode'
import styles from './InitialSetting.module.css'
import { StudentBindEntryPicture } from './StudentBindEntryPicture'
import { useBindingPoll } from './useBindingPoll'

const pollMs = 5000
const steps = [{ title: '绑定教师设备' }, { title: '绑定学生设备' }]

/** Leads through the binding of this computer and of the students' devices. */
export function InitialSetting({ onFinish }: { onFinish: () => void }) {
  useBindingPoll(pollMs)
  const isBound = GlobalStore((state) => state.deviceIsBind())
  // Without a login, finishing leaves that mode and `onFinish` isn't called. The `void` drops the
  // result, so nothing waits for the exit.
  const finish = () => (GlobalStore.get().isNoLoginMode() ? void noLoginMode.exitNoLoginMode(true) : onFinish())

  return (
    <div className={styles.guide}>
      <h1 className={styles.title}>请按以下步骤操作，完成上课前的准备哟</h1>
      <Steps className={styles.steps} size="small" current={isBound ? 1 : 0} items={steps} />
      {isBound ? (
        <>
          <div>通过扫描学生设备二维码进行绑定，绑定入口如下</div>
          <StudentBindEntryPicture />
          <Button type="primary" size="large" onClick={finish}>
            已完成，进入授课
          </Button>
        </>
      ) : (
        <>
          <DeviceBindQrCode size={150} />
          <div>微信扫描二维码将本设备绑定至上课学校</div>
        </>
      )}
    </div>
  )
}
