import { QRCode } from 'antd'
import { webPages } from '@pages/features/shared'
import { GlobalStore } from '@pages/stores/global'

/** Scanned with a phone, it leads to the page that binds this computer to a school and a room. */
export function DeviceBindQrCode({ size }: { size: number }) {
  const deviceId = GlobalStore(({ device }) => device.deviceId)
  const address = `${webPages.deviceBinding}?deviceId=${encodeURIComponent(deviceId)}`
  return <QRCode type="svg" value={address} size={size} bordered={false} status={deviceId ? 'active' : 'loading'} />
}
