import type { ComponentDescriptor } from '../../kernel/ids/ComponentDescriptor'
import { RemarkModel } from './RemarkModel'
import { createRemarkSaveInfo } from './remarkRecords'
import { RemarkSaveInfoParser } from './RemarkSaveInfoParser'
import { RemarkRenderer } from './view/RemarkRenderer'

/** Note cards come onto a slide through their hosts only. */
export const RemarkComponent: ComponentDescriptor = {
  type: 'Remark',
  model: RemarkModel,
  renderer: RemarkRenderer,
  pureRenderer: RemarkRenderer,
  saveInfoParser: [RemarkSaveInfoParser],
  creator: createRemarkSaveInfo,
  entrance: { getCustomDataBeforeAdd: () => undefined },
}
