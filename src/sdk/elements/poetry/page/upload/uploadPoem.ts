import { message } from 'antd'
import { serviceAccessor } from '../../../../kernel/di/serviceAccessor'
import { isCoursewareError } from '../../../../package/coursewareErrors'
import { poetryLogger } from '../../poetryLogger'
import type { PoemPageRecord } from '../../records/PoemRecord'
import { classicalWorksApi } from '../../works/classicalWorksApi'
import { MyPoetryUploader } from '../../works/myPoetry'
import type { PoemPageData } from '../PoemPageModel'

const FULL_CLOUD_CODE = 4510
const FULL_CLOUD_MESSAGE = 'over max cloud size'

const isCloudFull = (error: unknown) =>
  isCoursewareError(error) &&
  (error.error_code === FULL_CLOUD_CODE || (error.error as Error | undefined)?.message === FULL_CLOUD_MESSAGE)

/**
 * Keeps the page under a name among the teacher's own poems, or in the place of the one that it came from. The teacher may
 * go on to other slides meanwhile.
 */
export async function uploadPoem(data: PoemPageData, slideId: string, name: string, isOverriding: boolean) {
  const poem = { ...data.getCopyData(), title: name } as PoemPageRecord
  const slide = serviceAccessor.modelService.getModelSync(slideId)?.data.getCopyData()
  message.config({ top: 75, duration: 2 })
  try {
    const upload = isOverriding ? MyPoetryUploader.overridePoetry : MyPoetryUploader.createMyPoetry
    const result = await upload(poem, slide)
    if (!result?.isSuccess) throw result?.error
    if (isOverriding) await followNewVersion(data, slideId, result.uid, name)
    void message.success(`《${name}》上传成功！`)
  } catch (error) {
    poetryLogger().error('The poem was not uploaded.', error)
    void message.error(reasonOf(error))
  }
}

/** The service gives each version of an own poem another id. The slide is to be saved with it. */
async function followNewVersion(data: PoemPageData, slideId: string, uid: string, name: string) {
  data.set('componentId', uid)
  serviceAccessor.historyService.markSlideChanged(slideId)
  try {
    await classicalWorksApi.renameMyPoetry(uid, name)
  } catch (error) {
    poetryLogger().warn('The poem was uploaded under its name, which the service did not take again.', error)
  }
}

function reasonOf(error: unknown): string {
  if (!navigator.onLine) return '网络异常，无法上传'
  return isCloudFull(error) ? '云空间不足，无法上传' : '上传失败，请稍后再试'
}
