import { LoggerClient } from '@pages/channels'
import { showPictures } from '@pages/features/cloud-files'
import { oneAtATime } from '@pages/features/shared'
import { fetchDirsFiles, getExt, type HomeworkItem, showFileToast } from '@pages/files'
import { GlobalStore } from '@pages/stores/global'
import { FileKind, getFileKind } from '@pages/ui-kit'
import { getWorkspaceClass } from '../workspaceClass'
import { pickRecentHomework } from './downloads/pickRecentHomework'

/** Shows beside each other what the students have handed in last, as far as it is pictures. */
export const showRecentPictures = oneAtATime(async (folders: HomeworkItem[]) => {
  const { classUid, className } = getWorkspaceClass()!
  const collection = GlobalStore.get().latelyClassHomeWorkCacheMap[classUid]
  try {
    const files = await fetchDirsFiles(folders.map(({ uid }) => uid))
    const pictures = pickRecentHomework(files, className, collection).homeworks.filter(
      ({ fileName }) => getFileKind(getExt(fileName)) === FileKind.image,
    )
    if (pictures.length === 0) return void showFileToast({ msg: '最近一次作业中没有图片' })
    // The folders of the storage and of the class say nothing about the student.
    showPictures(
      pictures.map(({ fileName, fileUrl, dirPath }) => ({
        name: [...dirPath.slice(2), fileName].join(' / '),
        url: fileUrl,
      })),
    )
  } catch (error) {
    LoggerClient.error('showRecentPictures', error)
    showFileToast({ msg: '预览失败' })
  }
})
