import { TeachingActivityStatus, TeachingActivityType } from '@pages/classroom'
import { askInClass, IconButton } from '@pages/features/shared'
import { ActivityManager } from '@pages/features/teaching/activities'
import { checkHasDevices, DeviceManager } from '@pages/features/teaching/devices'
import { GlobalStore } from '@pages/stores/global'
import { Button, showMessage, ToolIcon } from '@pages/ui-kit'
import { confirmTexts, startActivity, useActivityButtonStatus } from './activitySwitches'

const { homework, offline } = TeachingActivityType

/** It stands among the tools of the class, and on the page with the homework of the class. */
type Origin = 'teaching' | 'workspace'

/** Collects from the whole class. Every device hands in what its student has put ready. */
export function HomeworkCollectButton({ origin }: { origin: Origin }) {
  const isCollecting = useActivityButtonStatus(homework) !== 'normal'
  const text = isCollecting ? '结束收取' : '收取作业'
  const toggle = () => void (isCollecting ? endCollecting() : startCollecting(origin))
  if (origin === 'teaching') {
    return (
      <IconButton iconName="tray-arrow-down" active={isCollecting} onClick={toggle}>
        {text}
      </IconButton>
    )
  }
  return (
    <Button type="primary" icon={<ToolIcon name="tray-arrow-down" active={isCollecting} />} onClick={toggle}>
      {text}
    </Button>
  )
}

async function startCollecting(origin: Origin) {
  if (!checkHasDevices() || !(await confirmNetwork()) || !DeviceManager.isSomeoneOnline()) return
  const { isNoLoginMode, teachingDevices } = GlobalStore.get()
  const message = isNoLoginMode() || origin === 'workspace' ? '作业收取已开启' : '已开启作业收取，请前往作业空间查看'
  showMessage(await startActivity(homework, teachingDevices, { message }))
}

function endCollecting() {
  ActivityManager.endActivity(homework)
  showMessage({ msg: '作业收取已结束', type: 'success' })
}

/** Students hand in over the network. The teacher may have to give it back to them first. */
async function confirmNetwork(): Promise<boolean> {
  if (GlobalStore.get().isNoLoginMode()) return true
  if (!(await ActivityManager.existActivity(offline, TeachingActivityStatus.ing))) return true
  const isAgreed = await askInClass({ title: '学生提交作业需联网，确认让所有学生设备联网？', ...confirmTexts })
  if (isAgreed) ActivityManager.endActivity(offline)
  return isAgreed
}
