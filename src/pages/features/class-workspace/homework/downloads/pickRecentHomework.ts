import dayjs from 'dayjs'
import { maxBy, uniqBy } from 'lodash-es'
import type { HomeworkCollectWindow } from '@pages/classroom'
import type { FolderFile } from '@pages/files'

const minuteOf = (ms: number) => dayjs(ms).startOf('minute')
const timeOf = ({ updateTime }: FolderFile) => minuteOf(updateTime * 1000)
const nameAt = (className: string, time: dayjs.Dayjs) => `${className}_${time.format('YYYY-MM-DD-HHmm')}`

/**
 * What the last collection of the class has brought in, and the name of a folder for it. Of a class without one:
 * the newest file of each folder. Times count in whole minutes.
 */
export function pickRecentHomework(files: FolderFile[], className: string, collection?: HomeworkCollectWindow) {
  if (!collection) {
    const homeworks = uniqBy(files, 'dirUid').map(({ dirUid }) =>
      maxBy(
        files.filter((file) => file.dirUid === dirUid),
        timeOf,
      )!,
    )
    return { homeworks, dirName: homeworks.length ? nameAt(className, timeOf(homeworks[0])) : className }
  }
  const start = minuteOf(collection.startTime)
  // One that still runs is of today.
  const end = collection.endTime ? minuteOf(collection.endTime) : start.endOf('day')
  const isCollected = (file: FolderFile) => !timeOf(file).isBefore(start) && !timeOf(file).isAfter(end)
  return { homeworks: files.filter(isCollected), dirName: nameAt(className, start) }
}
