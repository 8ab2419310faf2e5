import { TeachingActivityType, type TeachingDevice } from '@pages/classroom'
import { askInClass, oneAtATime } from '@pages/features/shared'
import { getDevicesOfGroups } from '@pages/features/teaching/devices'
import { CrossTeachingStore } from '@pages/stores/cross-teaching'
import { GlobalStore } from '@pages/stores/global'
import { showMessage } from '@pages/ui-kit'
import {
  askToEndActivity,
  confirmTexts,
  hasStudentsOnline,
  startActivity,
  useActivityButtonStatus,
} from './activitySwitches'
import { ActivityToolButton } from './ActivityToolButton'
import { BroadcastTargetGroups } from './BroadcastTargetGroups'
import { allDevicesKey, findBroadcastTargets } from './broadcastTargets'

const type = TeachingActivityType.teacher_broadcast

const start = oneAtATime(async (devices: TeachingDevice[], groupUids?: string[]) => {
  const result = await startActivity(type, devices, { groupUids })
  if (result && !result.success) showMessage({ msg: result.msg, type: 'error' })
})

export function TeacherBroadcastButton({ getSelectedDevices }: { getSelectedDevices: () => TeachingDevice[] }) {
  async function choose() {
    if (!hasStudentsOnline()) return
    const all = GlobalStore.get().teachingDevices
    const devices = findBroadcastTargets(getSelectedDevices(), all, CrossTeachingStore.get().getGroupDeviceItem())
    if (devices) return start(devices)
    const groupUids = await askForGroups()
    if (groupUids.includes(allDevicesKey)) return start(all)
    if (groupUids.length > 0) return start(getDevicesOfGroups(groupUids), groupUids)
  }

  return (
    <ActivityToolButton
      iconName="broadcast"
      status={useActivityButtonStatus(type)}
      normalConfig={{ text: '教师广播', onClick: choose }}
      applyConfig={{ text: '结束广播', onClick: () => askToEndActivity(type, '确认结束教师广播？') }}
    />
  )
}

/** Nothing when the teacher calls it off. */
async function askForGroups(): Promise<string[]> {
  const { getGroupDeviceItem, getUnGroupDeviceItem } = CrossTeachingStore.get()
  let ticked = [allDevicesKey]
  const isConfirmed = await askInClass({
    icon: null,
    title: '请选择广播的对象',
    content: (
      <BroadcastTargetGroups
        items={getGroupDeviceItem()}
        hasUnGroupDevice={getUnGroupDeviceItem().length > 0}
        onChange={(uids) => (ticked = uids)}
      />
    ),
    ...confirmTexts,
  })
  return isConfirmed ? ticked : []
}
