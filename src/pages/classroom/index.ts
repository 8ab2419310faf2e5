export * from './classroomTypes'
export * from './appModeEnums'
export { buildScreenConfigs, screenConfigs, type ScreenConfig, type ScreenConfigs } from './screenConfigs'
export { groupClassesBySchoolStage, type ClassStageGroup } from './groupClassesBySchoolStage'
export type {
  ClassStudent,
  DeviceBindInfo,
  DeviceInfo,
  GroupInfo,
  InClassInfo,
  TeachingNotice,
  UserInfo,
  WorkspaceClass,
} from './people'
export {
  DeviceDisplayKey,
  DeviceSortKey,
  type NetInfo,
  type PreemptStudentRecord,
  type TeachingDevice,
  type ThumbnailScreen,
  type VideoShm,
  type WakeUpDevice,
} from './devices'
export { isTemporary } from './isTemporary'
export type { HomeworkCollectWindow, TeachingActivityMember, TeachingActivityState } from './activities'
export { BoardMode, BoardPenColor, BoardPenWeight, type BoardConfig, type BoardType } from './boards'
export * from './teachingNoticeIds'
export type {
  CancelableAnswer,
  CancelableEvents,
  ClassMembers,
  DeviceManager,
  DeviceManagerEvent,
  StudentBindRequest,
} from './deviceManager'
export {
  DeviceScaleCategory,
  unGroupUid,
  type DeviceItem,
  type DeviceItemEvent,
  type DeviceItemManager,
  type DeviceScaleInfo,
  type DropSide,
  type Point,
  type Size,
} from './seating'
