import type { SaveRecord } from '../../../kernel/base/SaveRecord'
import type { ActivityRecord, ActivitySetting } from '../records/activityRecords'
import type { ActivityEditData } from './ActivityEditData'
import { configTransforms } from './configTransforms'

interface NewActivity {
  activitySetting?: ActivitySetting
  config?: ActivityEditData
  [field: string]: unknown
}

/** The record of a new activity. Add it to the slide's extensions, and an `ActivityItem` for each entry of its data. */
export function activityCreator({ config, ...fields }: NewActivity = {}): ActivityRecord {
  const { activitySetting } = fields as SaveRecord
  return {
    ...fields,
    config: config && configTransforms[config.key]?.creat(config, activitySetting),
    isPlayAudio: true,
    _type: 'Activity',
    ...(activitySetting && { id: activitySetting.id, key: activitySetting.key }),
  }
}
