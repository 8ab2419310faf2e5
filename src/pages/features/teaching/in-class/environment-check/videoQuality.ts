import {
  DeviceStatus,
  type TeachingActivityState,
  TeachingActivityType,
  type TeachingDevice,
  type ThumbnailScreen,
} from '@pages/classroom'
import type { VideoStatistic } from './delayRows'

/** Whose received picture is looked at for delays. */
export enum VideoQualitySide {
  none = 0,
  student = 1,
  teacher = 2,
  both = 3,
}

interface Broadcasts {
  teachingActivityStates: Pick<TeachingActivityState, 'type'>[]
  teachingDevices: TeachingDevice[]
  thumbnailScreen: ThumbnailScreen
}

const { teacher_broadcast, student_broadcast } = TeachingActivityType

export function getVideoQualitySide({ teachingActivityStates, teachingDevices, thumbnailScreen }: Broadcasts) {
  const isRunning = (wanted: TeachingActivityType) => teachingActivityStates.some(({ type }) => type === wanted)
  if (isRunning(teacher_broadcast)) return VideoQualitySide.student
  if (!isRunning(student_broadcast)) return VideoQualitySide.none

  const connected = teachingDevices.filter(({ deviceStatus }) => deviceStatus === DeviceStatus.connected)
  const { student: shown } = thumbnailScreen
  const isPresenterShown =
    Boolean(shown) &&
    connected.some(({ teachingType, uid }) => teachingType === student_broadcast && uid === shown!.uid)
  if (connected.length === 0) return VideoQualitySide.none
  if (connected.length === 1) return isPresenterShown ? VideoQualitySide.teacher : VideoQualitySide.none
  return isPresenterShown ? VideoQualitySide.both : VideoQualitySide.student
}

export interface QualityResult {
  side: VideoQualitySide
  student: VideoStatistic[]
  teacher: VideoStatistic[]
}

/** Hands on each list of statistics, and the newest of both kinds as soon as both have come. */
export function createStatisticsPairing(take: (result: QualityResult) => void) {
  let student: VideoStatistic[] | undefined
  let teacher: VideoStatistic[] | undefined
  function pair() {
    if (!student || !teacher) return
    take({ side: VideoQualitySide.both, student, teacher })
    student = teacher = undefined
  }
  return {
    takeStudent(statistics: VideoStatistic[]) {
      take({ side: VideoQualitySide.student, student: statistics, teacher: [] })
      student = statistics
      pair()
    },
    takeTeacher(statistics: VideoStatistic[]) {
      take({ side: VideoQualitySide.teacher, student: [], teacher: statistics })
      teacher = statistics
      pair()
    },
  }
}
