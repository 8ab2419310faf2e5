import { AccUploadClient, LoggerClient, YkrClient } from '@pages/channels'
import { oneAtATime, uploadForStudents } from '@pages/features/shared'
import { showMessage } from '@pages/ui-kit'
import { uuid } from '@shared/registry'
import { findTargets } from '../../deviceSelection'

/** On all students' desktops, whatever is selected. Gives true when the devices were told. */
export const setWallpaper = oneAtATime(async (filePath: string) => {
  const uids = findTargets([]).map(({ teachingDeviceUid }) => teachingDeviceUid)
  if (uids.length === 0) return false
  try {
    const fileName = window.pathHelper.baseName(filePath)
    const file = { fileName, filePath, fileSize: 0 }
    const fileCid = await uploadForStudents(AccUploadClient, 'desktop_wallpaper', uuid(), file)
    await YkrClient.forwardToStudent('teacher.wallpaper.set', uids, { fileCid, fileName })
  } catch (error) {
    LoggerClient.error('[wallpaper]', error)
    showMessage({ msg: '设置失败', type: 'error' })
    return false
  }
  showMessage({ msg: '设置成功', type: 'success' })
  return true
})
