import type { DataProviderOptions } from '../../kernel/config/SdkConfig'
import type { CompoundDocument, CoursewareFile } from '../../kernel/ids/IStorageService'
import { checkWebPSupport } from '../../kernel/utils/pictures'
import { codedError, createOpenError, isCoursewareError } from '../../package/coursewareErrors'
import { readLimit, withQuery } from './coursewareRequest'
import { DetailLinkOptions } from './DetailLinkOptions'

/** How a courseware may be reached; the number stands in the path. */
export enum AccessType {
  normal = 0,
  share = 1,
  once = 2,
}

interface DetailReply {
  error_code?: number
  message?: string
  data: CompoundDocument
}

/** Reads which files a courseware has. */
export class CoursewareDetailsAdapter {
  async fetch(options: DataProviderOptions): Promise<CompoundDocument> {
    try {
      const { url, init } = await this.getConfig(options)
      const response = await fetch(url, init)
      if (!response.ok)
        throw codedError(response.status, `The courseware service answered with status ${response.status}.`)
      const { error_code, message = '', data } = (await response.json()) as DetailReply
      if (error_code) throw createOpenError('FetchDetail', codedError(error_code, message))
      const { files, update_time, ...document } = data
      const updateTime = update_time as number
      return { ...document, update_time, updateTime, files: files.map(reduceFile) }
    } catch (error) {
      throw isCoursewareError(error) ? error : createOpenError('FetchDetail', error)
    }
  }

  private async getConfig(options: DataProviderOptions) {
    const { accessType = 'normal', baseURL = '' } = options
    const params =
      accessType === 'once' ? this.getAccessCodeParams(options) : this.getAccessNormalParams(accessType, options)
    const turnWebp = await checkWebPSupport().catch(() => false)
    const url =
      baseURL + withQuery(this.getCoursewareAccessPath(accessType), { ...params, ...DetailLinkOptions, turnWebp })
    const init: RequestInit = { credentials: 'include', headers: { 'x-auth-refer': 'ORVU' }, signal: readLimit() }
    return { url, init }
  }

  private getAccessNormalParams(accessType: string, { vxpakId: cid, version }: DataProviderOptions) {
    if (accessType !== 'normal') throw new Error(`尚未支持该访问方式${accessType}`)
    return { cid, version: version || undefined }
  }

  private getAccessCodeParams({ accessCode }: DataProviderOptions) {
    if (!accessCode) throw new Error('没有设置accessCode')
    return { accessCode }
  }

  private getCoursewareAccessPath(accessType: keyof typeof AccessType) {
    return `/orvu/open/api/v1/courseware/${AccessType[accessType]}/detail`
  }
}

function reduceFile({ hash, name, size, url, path, miniUrl, originUrl }: CoursewareFile): CoursewareFile {
  return { hash, name, size, url, path, miniUrl, originUrl }
}
