import { TeachingActivityStatus } from '@pages/classroom'
import type { TeachingActivity } from '../teachingActivity'

export const isStarted = (activity: TeachingActivity) =>
  [TeachingActivityStatus.ing, TeachingActivityStatus.manage].includes(activity.getStatus())
