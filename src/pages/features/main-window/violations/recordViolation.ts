import type { TeachingDevice } from '@pages/classroom'
import { processKey } from '@pages/stores/device-control/processInfo'
import type { ViolationRecord } from '@pages/stores/device-control/types'
import type { ReportedViolation } from '@shared/studentApplications'

const withValue = (list: string[], value: string | undefined) =>
  value === undefined || list.includes(value) ? list : [...list, value]

/** Newest first; an application has one record, whoever runs it. */
export function recordViolation(
  records: ViolationRecord[],
  report: ReportedViolation,
  { bindUserName, netInfos }: Pick<TeachingDevice, 'bindUserName' | 'netInfos'>,
  isTemporary: boolean,
): ViolationRecord[] {
  const key = processKey(report)
  const name = isTemporary ? '临时设备' : bindUserName || '-'
  const ip = netInfos[0]?.ipAddress
  const known = records.find((record) => record.key === key)
  if (!known) return [{ ...report, key, names: [name], ips: withValue([], ip) }, ...records]
  const changed = { ...known, names: withValue(known.names, name), ips: withValue(known.ips, ip) }
  return records.map((record) => (record === known ? changed : record))
}
