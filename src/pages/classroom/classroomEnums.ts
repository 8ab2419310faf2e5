/**
 * States of devices, activities and notices. Their values travel to the classroom service, the cloud and the saved
 * stores, so they are fixed.
 */

export enum DeviceStatus {
  offline = 1,
  connecting = 2,
  connected = 3,
}

export enum PowerStatus {
  on = 1,
  off = 2,
  /** Did not come up after it was woken over the network. */
  error = 3,
}

/** State of a live screen. `pending`: to be started, or started again. */
export enum MonitorStatus {
  pending = 0,
  connecting = 1,
  connected = 2,
  disabled = 4,
}

/** What the classroom service reports for one student. */
export enum StudentConnectStatus {
  connecting = -1,
  online = 0,
  offline = 1,
  kNoSubnetwork = 2003,
  kMacAddressNotMatch = 2004,
}

/** Result for one student of a call to the classroom service. Any other value is a failure. */
export enum CallStatus {
  success = 0,
}

export enum BindStatus {
  unBind = 0,
  bind = 1,
}

export enum BindMode {
  noLogin = 'noLogin',
  login = 'login',
}

export enum DeviceOrigin {
  cloud = 'cloud',
  localNode = 'localNode',
  cloudCache = 'cloudCache',
}

export enum PreemptRecordStatus {
  done = 1,
  pending = 2,
}

export enum TeachingNoticeType {
  preemptDevice = 1,
  unJoinStudent = 2,
  delay = 3,
  offline = 4,
  homework = 5,
  homeworkWithFinished = 6,
  wakeUpDeviceError = 7,
  preemptStudent = 8,
  exams = 9,
}

export enum TeachingActivityType {
  student_broadcast = '1',
  teacher_broadcast = '2',
  black_screen = '3',
  homework = '4',
  lesson_activity = '5',
  mute = '6',
  remoteControl = '7',
  handsUp = '8',
  exams = '9',
  take_over_teacher = '10',
  /** The teacher has cut the devices' network. Devices that are away are a `DeviceStatus`. */
  offline = '11',
  faceTime = '12',
}

export const teachingActivityTypeNames: Record<TeachingActivityType, string> = {
  [TeachingActivityType.student_broadcast]: '学生演示',
  [TeachingActivityType.teacher_broadcast]: '教师广播',
  [TeachingActivityType.black_screen]: '黑屏管控',
  [TeachingActivityType.homework]: '作业收取',
  [TeachingActivityType.lesson_activity]: '课堂活动',
  [TeachingActivityType.mute]: '静音',
  [TeachingActivityType.remoteControl]: '远程控制',
  [TeachingActivityType.handsUp]: '举手',
  [TeachingActivityType.exams]: '考试',
  [TeachingActivityType.take_over_teacher]: '接管教师机',
  [TeachingActivityType.offline]: '断网',
  [TeachingActivityType.faceTime]: '语音通话',
}

export enum TeachingActivityStatus {
  pending = 0,
  prepare = 1,
  ing = 4,
  manage = 5,
  end = 6,
}

export enum MemberStatus {
  leaving = 1,
  ready = 2,
  ing = 3,
  error = 4,
}

/** `custom` ends by itself at the time given in the activity's data. */
export enum BlackScreenType {
  normal = 0,
  custom = 1,
}

/** The classroom service takes the number 0 for `fullscreen` and 1 for `normal`. */
export enum BroadcastDisplayMode {
  fullscreen = '1',
  normal = '2',
}

export const broadcastDisplayModeNames: Record<BroadcastDisplayMode, string> = {
  [BroadcastDisplayMode.fullscreen]: '全屏广播',
  [BroadcastDisplayMode.normal]: '窗口广播',
}

/** How large and how often a student's screen is captured. */
export enum ScreenConfigType {
  list = 1,
  detail = 2,
  lowList = 3,
  hightList = 4,
  llowList = 5,
  mitiDetail = 6,
}

/** Frame rates to choose from for the tiles of the screen wall. */
export enum ScreenFps {
  low = 1,
  normal = 6,
  medium = 10,
  high = 20,
}
