import { TeachingActivityType, type TeachingDevice } from '@pages/classroom'
import { showMessage } from '@pages/ui-kit'
import { askToEndActivity, hasStudentsOnline, startActivity, useActivityButtonStatus } from './activitySwitches'
import { ActivityToolButton } from './ActivityToolButton'

const type = TeachingActivityType.student_broadcast

/** Shows one student's screen to the others. */
export function StudentDemoButton({ getSelectedDevices }: { getSelectedDevices: () => TeachingDevice[] }) {
  async function start() {
    if (!hasStudentsOnline()) return
    const devices = getSelectedDevices()
    if (devices.length === 0) return void showMessage({ msg: '请先选择在线的学生设备' })
    if (devices.length > 1) return void showMessage({ msg: '仅能选择一个学生设备' })
    showMessage(await startActivity(type, devices))
  }
  return (
    <ActivityToolButton
      iconName="screencast"
      status={useActivityButtonStatus(type)}
      normalConfig={{ text: '学生演示', onClick: start }}
      applyConfig={{ text: '结束演示', onClick: () => askToEndActivity(type, '确认结束学生演示？') }}
    />
  )
}
