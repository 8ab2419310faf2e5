/*
 * Renders the dialog that shows the binding of this computer and the QR code to change it. A state
 * names one of three views in a table: bound, not bound, or just bound. The poll refreshes the
 * binding in the global store, a change there switches the view, and the next poll turns the
 * celebration into the plain bound view. Without a device id a spinner takes the place of the
 * view, while the polling already runs.
 */
import { Popover } from 'antd'
import { useCallback, useEffect, useState } from 'react'
import { MervikClient } from '@pages/channels'
import { GatewayClient } from '@pages/gateway'
import { GlobalStore } from '@pages/stores/global'
import { Button, CloseIcon, EllipsisText, LogoHeader, Modal, Spin, ToolIcon } from '@pages/ui-kit'
import { DeviceBindQrCode } from './DeviceBindQrCode'
import styles from './DeviceBindModal.module.css'
import { StudentBindEntryPicture } from './StudentBindEntryPicture'
import { useBindingPoll } from './useBindingPoll'

const pollMs = 10_000
const qrCodeSize = 140

const close = () => GlobalStore.get().toggleDeviceBindModalVisible(false)

/** Shows to which school and room this computer belongs, and how to change that. */
export function DeviceBindModal() {
  useEffect(() => MervikClient.push('t_binding_exposure'), [])
  const hasDeviceId = GlobalStore(({ device }) => Boolean(device.deviceId))
  // The views are constants of the module, so a new render keeps the mounted view. Only a change
  // of name mounts another, and the effect of the unbound view then runs again.
  const View = views[useBindingView()]

  return (
    <Modal open width={304} header={null} bodyClassName={styles.dialog} contentClassName={styles.content}>
      <header className={styles.header}>
        <LogoHeader size="small" />
        <Button type="text" title="关闭" onClick={close}>
          <CloseIcon />
        </Button>
      </header>
      <div className={styles.view}>{hasDeviceId ? <View /> : <Spin />}</div>
    </Modal>
  )
}

/** A binding that is made while the dialog is open is celebrated until it asks again. */
function useBindingView() {
  const isBound = GlobalStore((state) => state.deviceIsBind())
  const [view, setView] = useState<keyof typeof views>(isBound ? 'bind' : 'unbind')
  const [wasBound, setWasBound] = useState(isBound)
  // Setting state while rendering makes React render again at once, so no frame shows the old
  // view. Storing the new value first ends the loop.
  if (wasBound !== isBound) {
    setWasBound(isBound)
    setView(isBound ? 'success' : 'unbind')
  }
  // Must keep its identity: the poll restarts and asks at once whenever this function changes. The
  // check of the current view leaves `unbind` alone.
  const endCelebration = useCallback(() => setView((current) => (current === 'success' ? 'bind' : current)), [])
  useBindingPoll(pollMs, endCelebration)
  return view
}

const views = {
  bind: function BoundView() {
    const { deviceBindInfo, device } = GlobalStore((state) => ({
      deviceBindInfo: state.deviceBindInfo,
      device: state.device,
    }))
    // An empty name falls back too, not just a missing one.
    const room = `机房：${deviceBindInfo?.groupName || '未绑定机房'}`
    return (
      <>
        <div>
          <EllipsisText ellipsis text={room} className={styles.room} />
          <div>IP：{deviceBindInfo?.ipAddress || device.ip}</div>
        </div>
        <DeviceBindQrCode size={qrCodeSize} />
        <div>扫码可修改该设备的绑定信息</div>
        <div className={styles.hint}>设备ID：{device.deviceId}</div>
      </>
    )
  },

  unbind: function UnboundView() {
    useEffect(() => {
      // This view is mounted only when there is a device id, so the path is complete.
      const { deviceId } = GlobalStore.get().device
      // The cloud notes that this computer looks for a school. When it can't, the client has told the teacher.
      GatewayClient.post(`/desktop-gateway/v1/device/${deviceId}/unit`).catch(() => {})
    }, [])
    const entry = (
      <>
        <div className={styles.entryTitle}>学生设备绑定入口</div>
        <StudentBindEntryPicture />
      </>
    )
    return (
      <>
        <div className={styles.title}>微信扫码绑定教师端设备</div>
        <DeviceBindQrCode size={qrCodeSize} />
        <div className={styles.hint}>
          同时绑定教师及学生设备方可开始机房授课{' '}
          <Popover placement="bottom" arrow={false} content={entry}>
            <ToolIcon name="question" />
          </Popover>
        </div>
      </>
    )
  },

  success: () => (
    <>
      <div className={styles.title}>教师端绑定成功</div>
      <div>点击学生设备屏幕右下角【Mirabol】图标， 即可出现绑定二维码</div>
      <StudentBindEntryPicture />
    </>
  ),
}
