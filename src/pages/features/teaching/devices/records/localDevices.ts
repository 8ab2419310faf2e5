import {
  BindMode,
  BindStatus,
  DeviceOrigin,
  DeviceStatus,
  MonitorStatus,
  type TeachingDevice,
  type WakeUpDevice,
} from '@pages/classroom'
import type { PeerNode } from '@shared/channels/transfers'
import { getNetAddress } from './addresses'

/** A student's computer as the storage driver finds it on the local network. */
export type LanPeerNode = PeerNode & {
  allInterfaceInfo?: { localIp: string; macAddr: string; netMask: string; etherName: string }[]
}

/** Whoever sits at a device that the cloud doesn't list takes part without an account. */
const notYetConnected = {
  origin: DeviceOrigin.localNode,
  bindStatus: BindStatus.bind,
  bindUserStudentCode: '',
  teacherDevice: false,
  deviceStatus: DeviceStatus.offline,
  monitorStatus: MonitorStatus.pending,
}

export function deviceFromWakeUpList(device: WakeUpDevice): TeachingDevice {
  const { deviceUid, clientId, deviceName, osName, code, ipAddress } = device
  const netInfos = device.netInfos?.length
    ? device.netInfos.map((netInfo) => ({
        ipAddress: netInfo.ipAddress,
        mac: netInfo.mac.toLowerCase(),
        netMask: '',
        model: '',
      }))
    : [{ ipAddress, mac: device.mac, netMask: '', model: '' }]
  return {
    ...notYetConnected,
    teachingDeviceUid: deviceUid,
    uid: deviceUid,
    deviceUid,
    clientId,
    deviceName,
    osName,
    deviceCode: code,
    bindMode: BindMode.noLogin,
    bindUserUid: deviceUid,
    bindUserName: ipAddress,
    netInfo: { ipAddress, netMask: '' },
    netInfos,
    ...getNetAddress(netInfos),
  }
}

export function devicesFromLanNodes(nodes: LanPeerNode[]): TeachingDevice[] {
  return nodes.map(({ peerId = '', connInterfaceInfo, allInterfaceInfo = [], appMetaData }) => {
    const { macAddr, localIp, netMask = '' } = connInterfaceInfo
    const netInfos = allInterfaceInfo.map((card) => ({
      ipAddress: card.localIp,
      mac: card.macAddr,
      netMask: card.netMask,
      model: card.etherName,
    }))
    return {
      ...notYetConnected,
      teachingDeviceUid: macAddr,
      uid: macAddr,
      deviceUid: appMetaData?.deviceUid ?? '',
      clientId: '',
      deviceName: '',
      osName: '',
      deviceCode: '',
      localNodeInfo: { peerUid: peerId },
      bindUserUid: macAddr,
      bindUserName: localIp,
      netInfo: { ipAddress: localIp, netMask },
      netInfos,
      ...getNetAddress(netInfos),
    }
  })
}
