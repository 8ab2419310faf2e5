import type { TeachingDevice } from '@pages/classroom'
import type { LinkCommands } from '@shared/channels/rpcLink'
import type { SettingsState } from '../settings/types'
import type { DeviceControlStoreState } from './types'

interface ControlTools {
  ws: Pick<LinkCommands, 'call'>
  settings(): Pick<SettingsState, 'forStudentSetting'>
  lists(): DeviceControlStoreState
}

type Addressed = Pick<TeachingDevice, 'teachingDeviceUid'>

const toStudents = (devices: Addressed[]) => devices.map(({ teachingDeviceUid }) => ({ teachingDeviceUid }))

/** The next change of the settings, or the next start of a device, tells the devices again. */
const ignoreFailure = () => {}

/** Switches the control of applications and websites on student devices, and sends them the lists. */
export function createDeviceControlService({ ws, settings, lists }: ControlTools) {
  async function sendProcessListForDevices(devices: Addressed[]): Promise<void> {
    if (!settings().forStudentSetting.whiteAppListEnabled || devices.length === 0) return
    if (lists().getSelectedProcessList().length === 0) return
    await ws.call('teacher.devctrl.sendProcessPolicyToStudent', {
      students: toStudents(devices),
      processList: lists().getFullProcessList(),
    })
  }

  async function setWebSiteListToDevices(devices: Addressed[]): Promise<void> {
    if (!settings().forStudentSetting.whiteSiteListEnabled || devices.length === 0) return
    const listed = lists().webSiteWhiteList.filter(({ url }) => url)
    await ws.call('teacher.devctrl.sendNetworkPolicyToStudent', {
      students: toStudents(devices),
      urlInfo: listed.map(({ url }) => ({ url, id: '' })),
    })
  }

  return {
    sendProcessListForDevices,
    setWebSiteListToDevices,

    async sendProcessControlEnabled(devices: Addressed[]): Promise<void> {
      const param = { students: toStudents(devices) }
      if (!settings().forStudentSetting.whiteAppListEnabled) {
        ws.call('teacher.devctrl.stopProcessControl', param).catch(ignoreFailure)
        return
      }
      await ws.call('teacher.devctrl.startProcessControl', param)
      sendProcessListForDevices(devices).catch(ignoreFailure)
    },
    async sendNetworkControlEnabled(devices: Addressed[]): Promise<void> {
      const param = { students: toStudents(devices) }
      if (!settings().forStudentSetting.whiteSiteListEnabled) {
        ws.call('teacher.devctrl.stopNetworkControl', param).catch(ignoreFailure)
        return
      }
      await ws.call('teacher.devctrl.startNetworkControl', param)
      setWebSiteListToDevices(devices).catch(ignoreFailure)
    },
  }
}
