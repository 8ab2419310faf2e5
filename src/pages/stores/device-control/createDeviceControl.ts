import type { StoreCreator } from '../types'
import { markAllowed } from './processInfo'
import type { DeviceControlStoreState } from './types'

export const createDeviceControl: StoreCreator<DeviceControlStoreState> = (store) => ({
  violations: { records: [], teachingUid: '' },
  appWhiteKeyList: [],
  localProcessInfoList: [],
  webSiteWhiteList: [],

  getFullProcessList() {
    const { localProcessInfoList, processInfoList = [], appWhiteKeyList } = store.get()
    return markAllowed([...localProcessInfoList, ...processInfoList], appWhiteKeyList)
  },
  getSelectedProcessList() {
    const all = store.get().getFullProcessList()
    return store.get().appWhiteKeyList.flatMap((key) => all.find((info) => info.key === key) ?? [])
  },
})
