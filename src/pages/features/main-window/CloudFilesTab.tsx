import { BindDeviceFirstNotice, NotUnitTeacherTip } from '@pages/features/teaching'
import { GlobalStore } from '@pages/stores/global'
import { Empty, EmptyImage } from '@pages/ui-kit'

export function CloudFilesTab() {
  const { isBound, isMember } = GlobalStore((state) => ({
    isBound: state.deviceIsBind(),
    isMember: state.userPermissionInfo.isUserInBindingShool,
  }))
  if (!isBound) return <BindDeviceFirstNotice />
  return isMember ? <Empty image={EmptyImage.fileEmpty} desc="暂无文件" /> : <NotUnitTeacherTip />
}
