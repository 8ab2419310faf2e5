/*
 * Downloads homework from the selected folders in three ways: that of the last collection, all of
 * it, or that of chosen dates. Each lists the files, lets the teacher choose a place and hands a
 * single task to AccDownloadClient through startDownload. The way by dates asks before it lists,
 * the others only once there is something to download. All three are wrapped by tellingFailure, so
 * a rejection on the way is logged and told in a toast instead of reaching the caller.
 */
import dayjs from 'dayjs'
import { AccDownloadClient, LoggerClient } from '@pages/channels'
import { TeachingActivityStatus, TeachingActivityType } from '@pages/classroom'
import { chooseDownloadDir, chooseDownloadDirAndDates } from '@pages/features/cloud-files'
import { ActivityManager } from '@pages/features/teaching/activities'
import { fetchDirsFiles, type FolderFile, type HomeworkItem, maxFileNameLength, showFileToast } from '@pages/files'
import { GlobalStore } from '@pages/stores/global'
import { uuid } from '@shared/registry'
import { getWorkspaceClass, workspaceRootFolder } from '../../workspaceClass'
import { pickRecentHomework } from './pickRecentHomework'

// Each downloads from the selected folders into one new folder of this machine.

export const downloadRecentlyHomework = tellingFailure(async (folders) => {
  const { classUid, className } = getWorkspaceClass()!
  // Undefined for a class without a known collection; pickRecentHomework then takes the newest
  // file of each folder.
  const collection = GlobalStore.get().latelyClassHomeWorkCacheMap[classUid]
  const { homeworks, dirName } = pickRecentHomework(await fetchFiles(folders), className, collection)
  if (homeworks.length === 0) return tellNothingFound()
  await startDownload(homeworks, await chooseDownloadDir([workspaceRootFolder(dirName)]), dirName)
})

export const downloadAllHomework = tellingFailure(async (folders) => {
  // Settled before the first await, so opening another class while the cloud lists the files
  // doesn't change the name.
  const folder = workspaceRootFolder()
  const files = await fetchFiles(folders)
  if (files.length === 0) return tellNothingFound()
  await startDownload(files, await chooseDownloadDir([folder]), folder.name)
})

export const downloadTimeRangeHomework = tellingFailure(async (folders) => {
  const { className } = getWorkspaceClass()!
  const { path, dates } = await chooseDownloadDirAndDates([workspaceRootFolder(`${className}_指定日期`)])
  if (dates.length === 0) return void showFileToast({ msg: '未指定日期' })
  // updateTime is in seconds here, hence dayjs.unix. Days are compared as local dates in text,
  // such as '2027-03-01', so the time of day doesn't matter.
  const files = (await fetchFiles(folders)).filter(({ updateTime }) =>
    dates.includes(dayjs.unix(updateTime).format('YYYY-MM-DD')),
  )
  if (files.length === 0) return void showFileToast({ msg: '暂无可下载的作业' })
  // Each date adds 11 characters with its underscore, so many of them could exceed the limit; the
  // cut drops the last ones.
  await startDownload(files, path, [className, ...dates].join('_').slice(0, maxFileNameLength))
})

/**
 * Must stay a function declaration: it is hoisted, and the constants above call it while the
 * module loads.
 */
function tellingFailure(download: (folders: HomeworkItem[]) => Promise<void>) {
  return async (folders: HomeworkItem[]) => {
    try {
      await download(folders)
    } catch (error) {
      LoggerClient.error('downloadHomework', error)
      showFileToast({ msg: '下载失败' })
    }
  }
}

const fetchFiles = (folders: HomeworkItem[]) => fetchDirsFiles(folders.map(({ uid }) => uid))

/** Students may still be handing in. */
async function tellNothingFound() {
  const isInClass = GlobalStore.get().inClassInfo?.classInfo.classUid === getWorkspaceClass()?.classUid
  // Outside of the class's own lesson the activity isn't asked for at all.
  const isCollecting =
    isInClass && (await ActivityManager.existActivity(TeachingActivityType.homework, TeachingActivityStatus.ing))
  showFileToast({ msg: isCollecting ? '请结束收取后再进行下载' : '暂无可下载的作业' })
}

/**
 * With '/desktop' chosen and the name class-1, a file in ['work', 'class', 'Li'] goes to
 * ['/desktop', 'class-1', 'Li'], so each student keeps a folder.
 */
async function startDownload(files: FolderFile[], chosen: string, name: string) {
  // Names the task and its folder alike, while each file gets a transferId of its own.
  const uid = uuid()
  await AccDownloadClient.downloadDir({
    taskUid: uid,
    name,
    uid,
    dirPath: [chosen, name],
    files: files.map(({ fileCid, fileUrl, fileName, fileSize, dirPath }) => ({
      fileCid,
      fileUrl,
      fileName,
      // The folders of the storage and of the class stay away.
      realPath: [chosen, name, ...dirPath.slice(2)],
      totalSize: Number(fileSize),
      transferId: uuid(),
    })),
  })
  showFileToast({ msg: '下载中，请在右上角【传输记录】查看' })
}
