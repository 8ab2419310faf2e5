import { sortBy, uniqBy } from 'lodash-es'
import { ProcessListType } from '@pages/classroom'
import type { ProcessInfo, ProcessReport } from './types'

export const processKey = ({ procName, sign }: Pick<ProcessReport, 'procName' | 'sign'>) => procName + sign

/** Adds what the teacher's side knows of an application beside the others of its list. */
export function toProcessInfo<Report extends ProcessReport>(
  report: Report,
  others: ProcessReport[],
): Report & ProcessInfo {
  const key = processKey(report)
  const appNameSame = others.some((other) => other.appName === report.appName && processKey(other) !== key)
  return { ...report, key, appNameSame }
}

/** Applications of the same name are told apart by their processes. */
export const displayName = ({ appName, appNameSame, procName }: ProcessInfo) =>
  appNameSame ? `${appName} （${procName}）` : appName

/** Each application once, marked as allowed or forbidden, the allowed ones first. */
export function markAllowed(list: ProcessInfo[], allowedKeys: string[]): ProcessInfo[] {
  const marked = uniqBy(list, 'key').map((info) => ({
    ...info,
    type: allowedKeys.includes(info.key) ? ProcessListType.whiteList : ProcessListType.blackList,
  }))
  return sortBy(marked, ({ type }) => type !== ProcessListType.whiteList)
}
