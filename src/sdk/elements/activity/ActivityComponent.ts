import type { ComponentDescriptor } from '../../core/registry/ComponentDescriptor'
import { ComponentExtApi } from '../../model/ComponentExtApi'
import { ActivityModel } from './ActivityModel'
import { ActivitySaveInfoParsers } from './records/activityParsers'

export const ActivityComponent: ComponentDescriptor = {
  type: 'Activity',
  model: ActivityModel,
  pureRenderer: false,
  saveInfoParser: ActivitySaveInfoParsers,
  extApiCreator: ComponentExtApi,
}
