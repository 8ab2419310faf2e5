import { DeviceScaleCategory, GroupOrigin, type WakeUpDevice } from '@pages/classroom'
import type { GatewayClient } from '@pages/gateway'
import type { GlobalStoreState } from '../global'
import type { StoreCreator } from '../types'
import type { CrossTeachingStoreState } from './types'

export interface CrossTeachingTools {
  session: Pick<GlobalStoreState, 'getAllGroupInfoList' | 'isLoginMode'>
  gateway: Pick<GatewayClient, 'get'>
}

/** A device as the cloud lists it for a room. */
type ListedDevice = Omit<WakeUpDevice, 'code'> & { seatCode?: string; code?: string | number | null }

const toWakeUpDevice = ({ seatCode, code, ...device }: ListedDevice): WakeUpDevice => ({
  deviceUid: device.deviceUid,
  clientId: device.clientId,
  mac: device.mac,
  ipAddress: device.ipAddress,
  deviceName: device.deviceName,
  osName: device.osName,
  netInfos: device.netInfos,
  code: seatCode || String(code ?? ''),
})

export const createCrossTeaching =
  ({ session, gateway }: CrossTeachingTools): StoreCreator<CrossTeachingStoreState> =>
  (store) => ({
    deviceItems: [],
    deviceScaleCategory: DeviceScaleCategory.normal,
    wakeupDeviceMap: {},

    getGroupDeviceItem: () => store.get().deviceItems.filter(({ type }) => type === 'group'),
    getUnGroupDeviceItem: () => store.get().deviceItems.filter(({ type }) => type === 'normal'),

    setDeviceItemBaseInfo(groupUid, layout) {
      store.set({ deviceItemBaseInfoMap: { ...store.get().deviceItemBaseInfoMap, [groupUid]: layout } })
    },
    getDeviceItemBaseInfo: (groupUid) => store.get().deviceItemBaseInfoMap?.[groupUid] ?? null,
    clearDeviceCacheInfo(groupUid) {
      if (groupUid) store.get().setDeviceItemBaseInfo(groupUid, null)
      else store.set({ deviceItemBaseInfoMap: {} })
    },
    lockDeviceItemLayout: () => store.set({ deviceItemLayoutLock: true }),
    unLockDeviceItemLayout: () => store.set({ deviceItemLayoutLock: false }),

    async fetchWakeUpDevices(groupUid) {
      const room = session.getAllGroupInfoList().find((listed) => listed.groupUid === groupUid)
      // The devices of a local room were found, and are kept, by this computer.
      if (room?.groupOrigin === GroupOrigin.local) return
      const path = `/quendal-gateway/device/common/v1/group/${groupUid}/device/all`
      try {
        const variant = session.isLoginMode() ? path : `${path}/cdt`
        const listed = await gateway.get<ListedDevice[]>(variant, null, { expects: 'list' })
        store.set({ wakeupDeviceMap: { ...store.get().wakeupDeviceMap, [groupUid]: listed.map(toWakeUpDevice) } })
      } catch {
        // The gateway's client has told the teacher. What was known of the room is still the best guess.
      }
    },
  })
