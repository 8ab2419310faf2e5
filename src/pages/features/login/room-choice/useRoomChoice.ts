import { useEffect } from 'react'
import { type GroupInfo, GroupOrigin } from '@pages/classroom'
import { CrossTeachingStore } from '@pages/stores/cross-teaching'
import { GlobalStore } from '@pages/stores/global'

const noRooms: never[] = []

/** A choice holds while its room is listed. The only room needs none. */
export function settleChoice(rooms: GroupInfo[], selected: GroupInfo | null): GroupInfo | null {
  if (rooms.some(({ groupUid }) => groupUid === selected?.groupUid)) return selected
  return rooms.length === 1 ? rooms[0] : null
}

/** The school's rooms and then this computer's own; the only one is chosen by itself. */
export function useRoomChoice() {
  const cloudRooms = GlobalStore(({ groupInfoList }) => groupInfoList) ?? noRooms
  const localRooms = GlobalStore(({ localGroupInfoList }) => localGroupInfoList) ?? noRooms
  const binding = GlobalStore(({ deviceBindInfo }) => deviceBindInfo)
  const selected = GlobalStore(({ selectedGroupInfo }) => selectedGroupInfo)

  useEffect(() => {
    const { getAllGroupInfoList, selectedGroupInfo = null } = GlobalStore.get()
    const rooms = getAllGroupInfoList()
    if (!binding || rooms.length === 0) return
    const chosen = settleChoice(rooms, selectedGroupInfo)
    if (chosen !== selectedGroupInfo) GlobalStore.set({ selectedGroupInfo: chosen })
  }, [cloudRooms, localRooms, binding])

  useEffect(() => {
    // This computer's own rooms keep their stored devices.
    if (selected?.groupOrigin === GroupOrigin.cloud) void CrossTeachingStore.get().fetchWakeUpDevices(selected.groupUid)
  }, [selected?.groupUid, selected?.groupOrigin])

  return { rooms: [...cloudRooms, ...localRooms], selected }
}
