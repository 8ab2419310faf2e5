import type { ComponentDescriptor } from '../../../kernel/ids/ComponentDescriptor'
import { ComponentExtApi } from '../../../model/ComponentExtApi'
import { ChemicalFormulaParser, MathFormulaParser } from '../../../save-info/text/formulaCharacters'
import { activityItemCreator } from '../create/activityItemCreator'
import { ActivityCharSaveInfoParser, ActivityItemSaveInfoParser } from '../records/activityItemParsers'
import { ActivityItemModel } from './ActivityItemModel'
import { ActivityItemRenderer } from './view/ActivityItemRenderer'

export const ActivityItemComponent: ComponentDescriptor = {
  type: 'ActivityItem',
  model: ActivityItemModel,
  renderer: ActivityItemRenderer,
  pureRenderer: ActivityItemRenderer,
  creator: activityItemCreator,
  saveInfoParser: [ActivityItemSaveInfoParser, ActivityCharSaveInfoParser, MathFormulaParser, ChemicalFormulaParser],
  extApiCreator: ComponentExtApi,
}
