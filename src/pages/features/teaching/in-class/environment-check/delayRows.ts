import type { TeachingDevice } from '@pages/classroom'

/** How late a student's or the teacher's picture arrives, as the classroom service measures it. */
export interface VideoStatistic {
  teachingDeviceUid?: string
  /** Milliseconds there and back. */
  frame?: { rtt?: number }
}

export interface DelayRow {
  name: string
  ipAddress: string
  rtt?: number
}

enum DelayLevel {
  FINE = 'FINE',
  NORMAL = 'NORMAL',
  BAD = 'BAD',
}

const fineMs = 60
const normalMs = 100

function getDelayLevel(rtt: number | undefined): DelayLevel {
  if (rtt === undefined || !(rtt <= normalMs)) return DelayLevel.BAD
  return rtt <= fineMs ? DelayLevel.FINE : DelayLevel.NORMAL
}

const isDelayed = ({ rtt }: DelayRow) => getDelayLevel(rtt) !== DelayLevel.FINE

export function toStudentDelayRows(statistics: VideoStatistic[], devices: TeachingDevice[]): DelayRow[] {
  const rows = statistics.map(({ teachingDeviceUid, frame }) => {
    const device = devices.find((listed) => listed.teachingDeviceUid === teachingDeviceUid)
    return { name: device?.studentName || '未知用户', ipAddress: device?.ip || '默认IP', rtt: frame?.rtt }
  })
  return rows.filter(isDelayed)
}

export function toTeacherDelayRows(statistics: VideoStatistic[], teacher: TeachingDevice | null): DelayRow[] {
  const { bindUserName: name = '', ip: ipAddress = '' } = teacher ?? {}
  return statistics.map(({ frame }) => ({ name, ipAddress, rtt: frame?.rtt })).filter(isDelayed)
}
