import { serviceAccessor } from '../../kernel/di/serviceAccessor'
import type { RemarkHost } from './RemarkController'
import type { RemarkModel } from './RemarkModel'
import type { RemarkRecord } from './remarkRecords'

/** Makes the card of a remark, for the slide of its host. It isn't shown yet. */
export function createRemark(modelId: string, remark: RemarkRecord, slideId: string, host: RemarkHost): RemarkModel {
  return serviceAccessor.modelService.getModelSync<RemarkModel>(modelId, 'Remark', { ...remark, slideId, host })!
}
