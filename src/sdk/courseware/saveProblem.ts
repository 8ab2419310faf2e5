import type { SyncResult } from '../kernel/ids/ICoursewareService'
import type { CoursewareError } from '../kernel/ids/IStorageService'
import { CoursewareErrorCode } from '../package/coursewareErrors'

/** By the status or the code of the courseware service. */
const problems: Record<number, string> = {
  [CoursewareErrorCode.offline]: '网络已断开',
  [CoursewareErrorCode.timeout]: '课件服务太久没有回应',
  [CoursewareErrorCode.unknown]: '课件服务没有正常回应',
  [CoursewareErrorCode.missingBytes]: '有图片或音视频文件取不到',
  401: '登录已失效',
  403: '没有修改这个课件的权限',
  4001: '登录已失效',
  4101: '课件已被删除',
}

export const placesOf = (indexes: number[]) => indexes.map((index) => index + 1).join('、')

/** Why a save failed, for the author. */
export function saveProblem({ error, lackingSlides }: Pick<SyncResult, 'error' | 'lackingSlides'>): string {
  const { category, error_code = 0, error: cause } = (error ?? {}) as Partial<CoursewareError>
  const code = (cause as { status?: number } | undefined)?.status ?? error_code
  if (category?.startsWith('Build')) return '课件里有内容无法写入'
  const isUnanswered = cause instanceof TypeError && category !== 'PushUnknownError'
  if (isUnanswered || (code >= 500 && code < 600)) return '连不上课件服务'
  if (code === CoursewareErrorCode.missingBytes && lackingSlides?.length)
    return `第 ${placesOf(lackingSlides)} 页有图片或音视频文件取不到，可以删除后再保存`
  return problems[code] ?? `课件服务没有接受修改（${code}）`
}
