import { topicCreator } from '../../elements/topic/create/topicCreator'
import { MindType } from '../../elements/topic/records/topicRecords'
import type { TopicModel } from '../../elements/topic/TopicModel'
import { serviceAccessor } from '../../kernel/di/serviceAccessor'
import { insertElement } from './insertElement'
import type { Tools } from './Tools'

const insert = (type: MindType) => () => void insertElement(topicCreator(type))

function withSelectedMap(act: (topic: TopicModel['ctrlElement']) => void) {
  const map = serviceAccessor.selectionService
    .getSelectedElements()
    .find(({ ctrlElement }) => ctrlElement.getElementType() === 'Topic')
  if (map) act((map as unknown as TopicModel).ctrlElement)
}

export const topicTools: Tools = {
  思维导图: insert(MindType.BrainMap),
  鱼骨图: insert(MindType.Fishbone),
  组织结构图: insert(MindType.Organization),
  逐个展开: () => withSelectedMap((topic) => topic.toggleExpandBehavior()),
}
