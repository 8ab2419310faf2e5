import type { TeachingDevice } from '@pages/classroom'
import { bindStore, draftMiddleware, MemoryStorage } from '@pages/stores'
import { GlobalStore } from '@pages/stores/global'

interface DeviceSelection {
  /** The tiles that the teacher has selected on the wall. */
  selectedDeviceItemUids: string[]
  /** The dialog on students whose names were taken. */
  studentPreemptDetailModal: { visible: boolean; mask: boolean }
  /** The dialog on students who have not joined. */
  unJoinStudentDetailModal: { visible: boolean }
  isSelectDeviceItem(uid: string): boolean
  clearSelectDeviceItemUids(): void
  /** In the order of the class's devices. */
  getSelectedDevices(): TeachingDevice[]
  openPreemptModal(mask?: boolean): void
  closePreemptModal(): void
  openUnJoinStudentDetailModal(): void
  closeUnJoinStudentDetailModal(): void
}

/** What is selected and opened on the in-class page. */
export const DeviceSelectionStore = bindStore<DeviceSelection>(
  new MemoryStorage(),
  draftMiddleware((store) => ({
    selectedDeviceItemUids: [],
    studentPreemptDetailModal: { visible: false, mask: true },
    unJoinStudentDetailModal: { visible: false },

    isSelectDeviceItem: (uid) => store.get().selectedDeviceItemUids.includes(uid),
    clearSelectDeviceItemUids: () => store.set({ selectedDeviceItemUids: [] }),
    getSelectedDevices: () =>
      GlobalStore.get().teachingDevices.filter(({ clientId }) => store.get().isSelectDeviceItem(clientId)),
    openPreemptModal: (mask = true) => store.set({ studentPreemptDetailModal: { visible: true, mask } }),
    closePreemptModal: () => store.set({ studentPreemptDetailModal: { visible: false, mask: true } }),
    openUnJoinStudentDetailModal: () => store.set({ unJoinStudentDetailModal: { visible: true } }),
    closeUnJoinStudentDetailModal: () => store.set({ unJoinStudentDetailModal: { visible: false } }),
  })),
)
