import { LoggerClient } from '@pages/channels'
import type { WakeUpDevice } from '@pages/classroom'

/** The window opens before the rooms are asked for. */
const openRooms = async () => (await import('@pages/stores/cross-teaching')).CrossTeachingStore.get()

/** The devices that a room is known to have, also while they are off. */
export const roomDevices = {
  async fetch(groupUid: string): Promise<void> {
    try {
      await (await openRooms()).fetchWakeUpDevices(groupUid)
    } catch (error) {
      LoggerClient.error('[roomDevices]', groupUid, error)
    }
  },
  async list(groupUid: string): Promise<WakeUpDevice[]> {
    try {
      return (await openRooms()).wakeupDeviceMap[groupUid] ?? []
    } catch (error) {
      LoggerClient.error('[roomDevices]', groupUid, error)
      return []
    }
  },
}
