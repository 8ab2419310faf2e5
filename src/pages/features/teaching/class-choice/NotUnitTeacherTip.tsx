import { logout } from '@pages/session'
import { GlobalStore } from '@pages/stores/global'
import { Button, Empty, EmptyImage } from '@pages/ui-kit'
import { useManagerName } from './useManagerName'

const enterWithoutLogin = () => void logout({ msg: false, tokenInValid: false, enterNoLoginInitialPage: true })

/** The teacher is not one of the school that this computer belongs to. */
export function NotUnitTeacherTip() {
  const unitName = GlobalStore(({ deviceBindInfo }) => deviceBindInfo?.unitName)
  const managerName = useManagerName()
  const lines = (
    <>
      <div>请先联系管理员{managerName}</div>
      <div>添加您为：{unitName}的教师</div>
      <div>
        想要立即授课？
        <Button type="link" style={{ padding: 0 }} onClick={enterWithoutLogin}>
          免登录进入 {'>'}
        </Button>
      </div>
    </>
  )
  return <Empty image={EmptyImage.classEmpty} desc={lines} style={{ width: '100%' }} />
}
