import { noop } from 'lodash-es'
import type { MindType } from '../../elements/topic/records/topicRecords'
import { injectable, type ServiceId } from '../../kernel/di/container'
import { addElement } from './addElement'

export const IEditElementTopic: ServiceId<V2EditElementTopicAdapter> = Symbol('IEditElementTopic')

/** Makes mind maps. Their extension API has taken over all else, which hosts may still call here. */
@injectable()
export class V2EditElementTopicAdapter {
  insertBefore = noop
  insertAfter = noop
  insertChild = noop
  insertParent = noop
  deleteNodeL = noop
  addRelation = noop
  getTopicSelectedNodeStyle = noop
  setTopicSelectedNodeStyle = noop
  getTopicSkinKey = noop
  setTopicSkin = noop

  add(type: `${MindType}`) {
    return addElement('Topic', type)
  }

  canAddRelation(): boolean {
    return false
  }
}
