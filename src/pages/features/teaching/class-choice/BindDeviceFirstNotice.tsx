import { Empty, EmptyImage } from '@pages/ui-kit'

export const BindDeviceFirstNotice = () => (
  <Empty image={EmptyImage.classEmpty} desc="请在【授课】Tab中完成设备绑定方可查看" />
)
