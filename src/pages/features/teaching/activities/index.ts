export type {
  ActivityManagerEvent,
  ActivityResult,
  ConfirmActivityConflict,
  CreateActivityOptions,
} from './activityManager'
export type { InitialActivityState, MemberChanges, TeachingActivity } from './teachingActivity'
