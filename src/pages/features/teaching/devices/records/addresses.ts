import { DeviceStatus, type NetInfo, type TeachingDevice } from '@pages/classroom'

/** The address and card by which a device is known: those of its first interface with an address. */
export function getNetAddress(netInfos: NetInfo[] | null | undefined): { ip: string; mac: string } {
  const reached = netInfos?.find(({ ipAddress }) => ipAddress)
  return reached ? { ip: reached.ipAddress, mac: reached.mac ?? '' } : { ip: '获取IP失败', mac: '' }
}

const isSameMac = (one: string | undefined, other: string | undefined) =>
  (one ?? '').toLowerCase() === (other ?? '').toLowerCase()

type Addressed = Pick<TeachingDevice, 'netInfos'>

const findCard = ({ netInfos }: Addressed, mac: string) => netInfos?.find((netInfo) => isSameMac(netInfo.mac, mac))

export const isSameMacDevice = (one: Addressed, other: Addressed) =>
  Boolean(one.netInfos?.some(({ mac }) => findCard(other, mac)))

/** Whether the fresh record knows better where the device is reached. */
export function isNetInfoChanged(
  current: Addressed & Pick<TeachingDevice, 'deviceStatus' | 'localNodeInfo'>,
  fresh: Addressed & Pick<TeachingDevice, 'localNodeInfo'>,
): boolean {
  if (current.deviceStatus === DeviceStatus.connected) return false
  // Seen on the local network itself, against what the cloud has been told.
  if (current.localNodeInfo && !fresh.localNodeInfo) return false
  return Boolean(
    current.netInfos?.some(({ mac, ipAddress }) => {
      const card = findCard(fresh, mac)
      return card && card.ipAddress !== ipAddress
    }),
  )
}
