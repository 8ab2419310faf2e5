/*
 * Makes a toolbar tool for each sample activity and one for a fixed online activity.
 * insertActivity builds the records, opens a new slide that holds the activity and then adds the
 * items to it.
 */
import { recordStep } from '../../editing/history/recordStep'
import { onlineActivityCreator } from '../../elements/online-activity/onlineActivityCreator'
import { serviceAccessor } from '../../kernel/di/serviceAccessor'
import { insertElement } from './insertElement'
import { createSampleActivity, sampleActivities } from './sampleActivities'
import type { Tools } from './Tools'

/** Activities come from a host's own dialog; here are samples, each on a slide of its own. */
async function insertActivity(sample: (typeof sampleActivities)[number]) {
  const { activity, items } = createSampleActivity(sample)
  const { stageService, slideService } = serviceAccessor
  const slideId = await stageService.addSlideAndGoto({ activity: [activity] })
  // The items need the new slide's id, which is known only after the await.
  recordStep(() => slideService.addElements(items, slideId, false))
}

export const activityTools: Tools = {
  ...Object.fromEntries(sampleActivities.map((sample) => [sample.name, () => void insertActivity(sample)])),
  在线活动: () => void insertElement(onlineActivityCreator({ id: 'fruits', name: '哪一个是水果？', key: 'choice' })),
}
