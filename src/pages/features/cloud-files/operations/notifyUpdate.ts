import { refreshStudentSharedFiles, RootDirType } from '@pages/files'
import { GlobalStore } from '@pages/stores/global'

/** Has the students read their list of shared files again. */
export async function notifyUpdate() {
  try {
    await refreshStudentSharedFiles(GlobalStore.get().getOnlineAndBindedDevices(), RootDirType.myfile)
  } catch {
    // Their list is read again when they next open it.
  }
}
