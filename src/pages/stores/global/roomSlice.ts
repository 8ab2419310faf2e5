import type { GroupInfo } from '@pages/classroom'
import type { Slice } from './globalStoreTools'
import type { RoomActions, RoomState } from './types'

export const roomSlice: Slice<RoomState & RoomActions> = (store, { gateway }) => ({
  selectGroupInfo: (selectedGroupInfo) => store.set({ selectedGroupInfo }),
  getAllGroupInfoList() {
    const { groupInfoList = [], localGroupInfoList = [] } = store.get()
    return [...groupInfoList, ...localGroupInfoList]
  },

  async fetchGroupInfo(noLogin = false) {
    const { deviceBindInfo, isNoLoginMode } = store.get()
    if (!deviceBindInfo?.unitId) return false
    const path = `/quendal-gateway/room/teaching/v1/unit/${deviceBindInfo.unitId}/group/info`
    try {
      const variant = noLogin || isNoLoginMode() ? `${path}/cdt` : path
      store.set({ groupInfoList: await gateway.get<GroupInfo[]>(variant, null, { expects: 'list' }) })
    } catch {
      return false
    }
    // The room may have another name or state by now, or be gone.
    const { selectedGroupInfo, getAllGroupInfoList } = store.get()
    const selected = getAllGroupInfoList().find(({ groupUid }) => groupUid === selectedGroupInfo?.groupUid)
    store.set({ selectedGroupInfo: selected ?? null })
    return true
  },
})
