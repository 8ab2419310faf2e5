import { WsClient } from '@pages/channels'
import type { RootDirType } from './fileTypes'

/** Student devices read their list of shared files again. */
export const refreshStudentSharedFiles = (devices: { teachingDeviceUid: string }[], refreshDir: RootDirType) =>
  WsClient.call('student.sharedFiles.refreshShareFileAndDir', {
    students: devices.map(({ teachingDeviceUid }) => ({ teachingDeviceUid })),
    refreshDir,
  })
