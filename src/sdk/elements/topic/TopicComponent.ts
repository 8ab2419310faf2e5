import type { ComponentDescriptor } from '../../kernel/ids/ComponentDescriptor'
import { topicCreator } from './create/topicCreator'
import { topicDataOperator } from './create/topicDataOperator'
import { TopicExtApi } from './editing/TopicExtApi'
import { TopicSaveInfoParser } from './records/TopicSaveInfoParser'
import { TopicModel } from './TopicModel'
import { TopicPureRenderer } from './view/TopicPureRenderer'
import { TopicRenderer } from './view/TopicRenderer'

export const TopicComponent: ComponentDescriptor = {
  type: 'Topic',
  model: TopicModel,
  renderer: TopicRenderer,
  pureRenderer: TopicPureRenderer,
  creator: topicCreator,
  saveInfoParser: TopicSaveInfoParser,
  dataOperator: topicDataOperator,
  extApiCreator: TopicExtApi,
}
