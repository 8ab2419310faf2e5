import type { GroupInfo, WakeUpDevice } from '@pages/classroom'
import type { IpRange } from '@shared/exposed'
import { bindStore, draftMiddleware, MemoryStorage } from '@pages/stores'
import { CrossTeachingStore } from '@pages/stores/cross-teaching'
import { GlobalStore } from '@pages/stores/global'

interface LocalRoomDialogState {
  localGroupManageVisible: boolean
  /** Where to search. Empty until the search bar has chosen a network of this computer. */
  ipRangeSearchParams: IpRange | []
  deviceList: WakeUpDevice[]
  selectedDeviceList: WakeUpDevice[]
  /** A room without a uid is new. */
  groupInfo: Partial<GroupInfo>
  unSelectedAllDevice(): void
  updateGroupName(groupName: string): void
}

/** What the dialog edits. Nothing of it is stored before the teacher confirms. */
export const localRoomDialogStore = bindStore<LocalRoomDialogState>(
  new MemoryStorage(),
  draftMiddleware((store) => ({
    localGroupManageVisible: false,
    ipRangeSearchParams: [],
    deviceList: [],
    selectedDeviceList: [],
    groupInfo: {},
    unSelectedAllDevice: () => store.set({ selectedDeviceList: [] }),
    updateGroupName: (groupName) => store.set({ groupInfo: { ...store.get().groupInfo, groupName } }),
  })),
)

const open = (groupInfo: Partial<GroupInfo>, devices: WakeUpDevice[]) =>
  localRoomDialogStore.set({
    groupInfo,
    deviceList: devices,
    selectedDeviceList: devices,
    ipRangeSearchParams: [],
    localGroupManageVisible: true,
  })

export const localRoomDialog = {
  openForNewRoom() {
    const { localGroupInfoList = [] } = GlobalStore.get()
    open({ groupName: `本地机房${localGroupInfoList.length + 1}` }, [])
  },
  openForRoom(room: GroupInfo) {
    open({ ...room }, CrossTeachingStore.get().wakeupDeviceMap[room.groupUid] ?? [])
  },
  close: () => localRoomDialogStore.set({ localGroupManageVisible: false }),
}
