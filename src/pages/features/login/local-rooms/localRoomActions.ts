/*
 * Turns the contents of the room dialog into stored rooms and removes rooms again. The list of
 * rooms lives in GlobalStore and each room's devices in CrossTeachingStore under the room's uid,
 * so every action writes to both. Creating and editing read localRoomDialogStore and then close
 * the dialog, while deleting works on the room it is given and asks first.
 */
import { type GroupInfo, GroupOrigin, type WakeUpDevice } from '@pages/classroom'
import { uuid } from '@shared/registry'
import { CrossTeachingStore } from '@pages/stores/cross-teaching'
import { GlobalStore } from '@pages/stores/global'
import { Confirm, showMessage } from '@pages/ui-kit'
import { localRoomDialog, localRoomDialogStore } from './localRoomDialogStore'

const describeRoom = (groupUid: string): GroupInfo => ({
  groupName: localRoomDialogStore.get().groupInfo.groupName ?? '',
  groupUid,
  groupOrigin: GroupOrigin.local,
  teachingStatus: false,
})

const rooms = () => GlobalStore.get().localGroupInfoList ?? []

/**
 * Copies the map, so the devices of other rooms stay and only this room's entry is replaced.
 */
const keepDevices = (groupUid: string, devices: WakeUpDevice[]) =>
  CrossTeachingStore.set({ wakeupDeviceMap: { ...CrossTeachingStore.get().wakeupDeviceMap, [groupUid]: devices } })

function finish(msg: string) {
  localRoomDialog.close()
  showMessage({ type: 'success', msg })
}

/** Keeps the rooms of this computer: what the dialog holds becomes a room. */
export const localRoomActions = {
  createGroup() {
    const room = describeRoom(uuid())
    GlobalStore.set({ localGroupInfoList: [...rooms(), room] })
    keepDevices(room.groupUid, [...localRoomDialogStore.get().selectedDeviceList])
    finish('创建分组成功')
  },

  editGroup() {
    const { groupInfo, deviceList, selectedDeviceList } = localRoomDialogStore.get()
    const room = describeRoom(groupInfo.groupUid!)
    GlobalStore.set({ localGroupInfoList: rooms().map((one) => (one.groupUid === room.groupUid ? room : one)) })
    // The chosen room is stored as an object of its own, so without this it would keep the old
    // name.
    if (GlobalStore.get().selectedGroupInfo?.groupUid === room.groupUid) GlobalStore.get().selectGroupInfo(room)
    // Filtering the list by uid stores the devices in the order found, not in the order ticked.
    const ticked = new Set(selectedDeviceList.map(({ deviceUid }) => deviceUid))
    keepDevices(
      room.groupUid,
      deviceList.filter(({ deviceUid }) => ticked.has(deviceUid)),
    )
    finish('更新分组成功')
  },

  deleteGroup({ groupUid, groupName }: GroupInfo) {
    Confirm.info({
      title: `确认删除 ${groupName} 吗？`,
      okText: '确 认',
      cancelText: '取 消',
      // Reads the rooms only on confirmation, so changes made while the question was open are
      // kept.
      onOk() {
        GlobalStore.set({ localGroupInfoList: rooms().filter((room) => room.groupUid !== groupUid) })
        keepDevices(groupUid, [])
        showMessage({ type: 'success', msg: '删除成功' })
      },
    })
  },
}
