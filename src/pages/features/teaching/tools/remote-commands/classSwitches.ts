import { TeachingActivityType } from '@pages/classroom'
import { askInClass } from '@pages/features/shared'
import { ActivityManager } from '@pages/features/teaching/activities'
import { networkCutWarning } from '@pages/features/teaching/start/networkCut'
import { showMessage } from '@pages/ui-kit'
import { type DeviceSelection, findTargets, isReady } from '../deviceSelection'
import { startActivity } from '../switches/activitySwitches'

const { mute, offline } = TeachingActivityType

/** Acts on the selected devices, or on all. Does nothing when the teacher thinks better of it. */
async function askAndStart(type: TeachingActivityType, what: string, selection: DeviceSelection, content?: string) {
  const selected = selection.getSelectedDevices().filter(isReady)
  const devices = findTargets(selected)
  if (devices.length === 0) return
  const whom = selected.length > 0 ? `${devices.length}台` : '所有'
  const title = `确认对${whom}学生设备进行${what}？`
  if (!(await askInClass({ title, content, okText: '确 认', cancelText: '取 消' }))) return
  showMessage(await startActivity(type, devices))
  return true
}

export async function toggleMute(selection: DeviceSelection) {
  if (ActivityManager.getActivity(mute)) showMessage(ActivityManager.endActivity(mute))
  else if (!(await askAndStart(mute, '静音', selection))) return
  selection.clearSelect()
}

export async function toggleNetwork(selection: DeviceSelection) {
  if (ActivityManager.getActivity(offline)) showMessage(ActivityManager.endActivity(offline))
  else await askAndStart(offline, '断网', selection, networkCutWarning())
}
