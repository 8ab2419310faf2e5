/*
 * Ties together what the kernel needs for elements of type Group: the model, two renderers, the
 * parser for stored data and the operator for copying.
 */
import type { ComponentDescriptor } from '../../kernel/ids/ComponentDescriptor'
import { GroupDataOperator } from './GroupDataOperator'
import { GroupModel } from './GroupModel'
import { GroupPureRenderer, GroupRenderer } from './GroupRenderer'
import { GroupSaveInfoParser } from './GroupSaveInfoParser'

export const GroupComponent: ComponentDescriptor = {
  type: 'Group',
  model: GroupModel,
  renderer: GroupRenderer,
  pureRenderer: GroupPureRenderer,
  saveInfoParser: [GroupSaveInfoParser],
  dataOperator: GroupDataOperator,
}
