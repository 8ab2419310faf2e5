/*
 * Registers the activity element under its type name, tying together the model, the view, the
 * creator of new records and the parsers of stored ones.
 */
import type { ComponentDescriptor } from '../../kernel/ids/ComponentDescriptor'
import { ComponentExtApi } from '../../model/ComponentExtApi'
import { ActivityModel } from './ActivityModel'
import { ActivityView } from './ActivityView'
import { activityCreator } from './create/activityCreator'
import { ActivitySaveInfoParsers } from './records/activityParsers'

export const ActivityComponent: ComponentDescriptor = {
  type: 'Activity',
  model: ActivityModel,
  renderer: ActivityView,
  pureRenderer: false,
  creator: activityCreator,
  saveInfoParser: ActivitySaveInfoParsers,
  extApiCreator: ComponentExtApi,
}
