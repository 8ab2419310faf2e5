import { topicCreator } from '../../elements/topic/create/topicCreator'
import { MindType } from '../../elements/topic/records/topicRecords'
import { insertElement } from './insertElement'
import type { Tools } from './Tools'

const insert = (type: MindType) => () => void insertElement(topicCreator(type))

export const topicTools: Tools = {
  思维导图: insert(MindType.BrainMap),
  鱼骨图: insert(MindType.Fishbone),
  组织结构图: insert(MindType.Organization),
}
