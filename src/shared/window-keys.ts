export const globalMessageWindowKey = 'globalMessageWindow'

/** The key of every child window. Its frame name is "mix-window-" and the key. */
export const WindowKey = {
  login: 'login',
  main: 'main',
  commentsToolbar: 'commentsToolbar',
  blackBoardToolbar: 'blackBoardToolbar',
  manualUpdate: 'manualUpdate',
  studentFullScreen: 'studentFullScreen',
  settings: 'settings',
  teachingToolbar: 'teachingToolbar',
  vxNote: 'vxNote',
  control: 'control',
  filePreview: 'filePreview',
  vxComment: 'vxComment',
  vxBlackBoard: 'vxBlackBoard',
  vxScreenSharing: 'vxScreenSharing',
  interaction: 'interaction',
  aboutus: 'aboutus',
  globalMessage: globalMessageWindowKey,
  linuxPanel: 'linuxPanel',
  linuxStartMenu: 'linuxStartMenu',
  linuxWindowDetail: 'linuxWindowDetail',
  linuxWindowPreview: 'linuxWindowPreview',
  linuxContextMenu: 'linuxContextMenu',
  linuxStartMenuContextMenu: 'linuxStartMenuContextMenu',
  discussionBoard: 'discussionBoard',
  recordScreen: 'recordScreen',
  aiLearn: 'aiLearn',
} as const

export type WindowKey = (typeof WindowKey)[keyof typeof WindowKey]

/** Windows that this app has. The other keys are reserved: nothing opens them. */
export type AppWindow = Exclude<WindowKey, 'studentFullScreen' | 'vxNote'>

export const childWindowFramePrefix = 'mix-window-'

/** The frame name of a child window, which is also its key in the desktop process's window registry. */
export function getChildWindowFrameName(key: string): string {
  return childWindowFramePrefix + key
}

/** Package names of the two apps of the product family. */
export const AppName = {
  ykrs: 'dravo-ykr-student',
  dare: 'dravo-ykr-teacher',
} as const

export type AppName = (typeof AppName)[keyof typeof AppName]
