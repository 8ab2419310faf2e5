import type { TeachingDevice } from '@pages/classroom'
import { Checkbox } from '@pages/ui-kit'
import type { DeviceMenuTools } from './deviceMenuTools'

/** Gives who else shall see the teacher's screen meanwhile, or nothing when the teacher declines. */
export async function askTakeOver(
  { ask, store }: Pick<DeviceMenuTools, 'ask' | 'store'>,
  { teachingDeviceUid, bindUserName, ip }: TeachingDevice,
): Promise<TeachingDevice[] | undefined> {
  let isForAll = false
  const isConfirmed = await ask({
    title: `让${bindUserName || ip}接管教师机？`,
    content: <Checkbox onChange={(isTicked) => (isForAll = isTicked)}>同时广播给其他学生</Checkbox>,
    okText: '开始接管',
  })
  if (!isConfirmed) return undefined
  const isOther = (device: TeachingDevice) => device.teachingDeviceUid !== teachingDeviceUid
  return isForAll ? store.get().teachingDevices.filter(isOther) : []
}
