/*
 * Deletes homework once the teacher has confirmed, then brings up to date what depended on it: the
 * list and selection of the workspace, the devices of the students, and a collection whose folder
 * is gone.
 */
import { TeachingActivityType } from '@pages/classroom'
import { confirmAction } from '@pages/features/cloud-files'
import { ActivityManager } from '@pages/features/teaching/activities'
import {
  classWorkspaceStore,
  deleteFilesAndDirs,
  type HomeworkItem,
  refreshStudentSharedFiles,
  RootDirType,
  showFileToast,
  splitByType,
} from '@pages/files'
import { GlobalStore } from '@pages/stores/global'
import { findCollectingDir } from './findCollectingDir'

/** Asks first: the students lose it too. */
export const deleteHomework = (items: HomeworkItem[]) =>
  confirmAction(
    { title: '是否删除所选项目？', content: '删除后学生端提交的作业数据也会一并删除，请谨慎操作' },
    async () => {
      // Has to succeed first. If it rejects, no success is told, the selection stays and the
      // collection goes on.
      await deleteFilesAndDirs(splitByType(items))
      // Not awaited, so that slow devices don't hold up the teacher's own list.
      void tellStudents(items)
      showFileToast({ msg: '删除成功', type: 'success' })
      classWorkspaceStore.get().refreshHomeworkResources()
      classWorkspaceStore.get().unSelectedHomeworkResourcesAll()
      endCollectionInto(items)
    },
  )

async function tellStudents(items: HomeworkItem[]) {
  // Items without a student give undefined here. A device without a user would match that, which
  // is why bindUserUid is checked first below.
  const studentUids = items.map(({ shareStudentUids }) => shareStudentUids?.[0])
  const devices = GlobalStore.get().teachingDevices.filter(
    ({ bindUserUid }) => bindUserUid && studentUids.includes(bindUserUid),
  )
  try {
    await refreshStudentSharedFiles(devices, RootDirType.work)
  } catch {
    // Their list is read again when they next open it.
  }
}

/** Without its folder a collection can't go on. */
function endCollectionInto(items: HomeworkItem[]) {
  const collectingDir = findCollectingDir(GlobalStore.get())
  // Without a running collection the uid is undefined and matches no item, so nothing is ended.
  if (!items.some(({ uid }) => uid === collectingDir)) return
  showFileToast({ msg: ActivityManager.endActivity(TeachingActivityType.homework)?.msg, type: 'success' })
}
