import type { TeachingDevice } from '@pages/classroom'
import { deviceFromWakeUpList } from '../records/localDevices'
import type { DeviceTools } from './deviceTools'

/** The student devices of the class's room as they are known without the cloud. */
export async function getDevicesOfRoom({
  store,
  wakeUpList,
}: Pick<DeviceTools, 'store' | 'wakeUpList'>): Promise<TeachingDevice[]> {
  const groupUid = store.get().inClassInfo?.groupInfo?.groupUid
  const listed = groupUid ? await wakeUpList(groupUid) : []
  const { deviceId } = store.get().device
  return listed.filter(({ clientId }) => clientId !== deviceId).map(deviceFromWakeUpList)
}
