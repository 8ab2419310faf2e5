import { getWakeUpDeviceErrorId, PowerStatus } from '@pages/classroom'
import { onceClassEnds, openQuestion } from '@pages/features/shared'
import { DeviceManager } from '@pages/features/teaching/devices'
import { GlobalStore } from '@pages/stores/global'
import { showMessage } from '@pages/ui-kit'

/** Offers another try for the machines that did not start. */
export function wakeUpAgain() {
  const { teachingDevices, removeTeachingNotice } = GlobalStore.get()
  const dismiss = () => removeTeachingNotice(getWakeUpDeviceErrorId())
  const devices = teachingDevices.filter(({ powerStatus }) => powerStatus === PowerStatus.error)
  if (devices.length === 0) {
    showMessage({ msg: '设备已经全部开机', type: 'success' })
    return dismiss()
  }
  const question = openQuestion({
    title: '开机异常',
    content: `共${devices.length}台设备：${devices.map(({ ip }) => ip).join('、')}`,
    okText: '再次开机',
    cancelText: '取 消',
    onCancel: dismiss,
    onOk() {
      showMessage({ msg: `${devices.length}台设备正在开机，请稍后` })
      // Machines that still don't start bring the notice back.
      DeviceManager.wakeUpDevices(devices, true).catch(() => {})
    },
  })
  onceClassEnds(question.destroy)
}
