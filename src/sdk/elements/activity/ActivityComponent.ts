import type { ComponentDescriptor } from '../../core/registry/ComponentDescriptor'
import { ComponentExtApi } from '../../model/ComponentExtApi'
import { ActivityModel } from './ActivityModel'
import { activityCreator } from './create/activityCreator'
import { ActivitySaveInfoParsers } from './records/activityParsers'

export const ActivityComponent: ComponentDescriptor = {
  type: 'Activity',
  model: ActivityModel,
  // The items are drawn on their own.
  renderer: () => null,
  pureRenderer: false,
  creator: activityCreator,
  saveInfoParser: ActivitySaveInfoParsers,
  extApiCreator: ComponentExtApi,
}
