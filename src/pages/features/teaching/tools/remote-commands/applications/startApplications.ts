import { MervikClient, WsClient } from '@pages/channels'
import { oneAtATime } from '@pages/features/shared'
import { showMessage } from '@pages/ui-kit'
import type { StudentApplication } from '@shared/studentApplications'
import { type DeviceSelection, findTargets, toDeviceRefs } from '../../deviceSelection'

/** Gives true when the devices were told. */
export const startApplications = oneAtATime(async (apps: StudentApplication[], selection: DeviceSelection) => {
  const devices = findTargets(selection.getSelectedDevices())
  if (devices.length === 0) return false
  try {
    await WsClient.call('teacher.remoteControl.openAPP', {
      students: toDeviceRefs(devices),
      apps: apps.map(({ path, isWinApp, name }) => ({ path, isWinApp, name })),
    })
  } catch {
    showMessage({ msg: '启动失败', type: 'error' })
    return false
  }
  selection.clearSelect()
  showMessage({ msg: '启动成功', type: 'success' })
  MervikClient.push('remote_application', { app_name: apps.map(({ name }) => name).join('，') })
  return true
})
