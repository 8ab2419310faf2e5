import type { ComponentDescriptor } from '../registry/ComponentDescriptor'
import { GroupDataOperator } from './GroupDataOperator'
import { GroupModel } from './GroupModel'

export const GroupComponent: ComponentDescriptor = {
  type: 'Group',
  model: GroupModel,
  dataOperator: GroupDataOperator,
}
