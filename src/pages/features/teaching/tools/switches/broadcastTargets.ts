import type { DeviceItem, TeachingDevice } from '@pages/classroom'

/** Stands for all devices of the class among the groups to broadcast to. */
export const allDevicesKey = '-1'

/** To whom a broadcast goes at once. Nothing: the teacher is to choose among the groups. */
export function findBroadcastTargets(
  selected: TeachingDevice[],
  all: TeachingDevice[],
  groups: DeviceItem[],
): TeachingDevice[] | undefined {
  const [first] = selected
  if (!first) return groups.length > 0 ? undefined : all
  const isInGroup = groups.some(({ children }) => children?.some(({ uid }) => uid === first.clientId))
  return isInGroup ? undefined : selected
}

/** All devices, or any of the groups. */
export function toggleTarget(ticked: string[], uid: string): string[] {
  if (ticked.includes(uid)) return ticked.filter((one) => one !== uid)
  if (uid === allDevicesKey) return [uid]
  return [...ticked.filter((one) => one !== allDevicesKey), uid]
}
