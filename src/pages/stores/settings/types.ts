import type { ScreenConfigType, ScreenFps } from '@pages/classroom'
import type { StudentDirType } from './studentDirChoices'

export interface SettingsState {
  forTeachingSetting: {
    /** The end of a class discards seating and groups. */
    clearGroup: boolean
    discussionBoard: boolean
    exams: boolean
  }
  remoteControlSetting: { clipboard: { sync: boolean; send: boolean; receive: boolean } }
  appSetting: { openAtLogin: boolean }
  forStudentSetting: {
    blackscreenAfterOffline: boolean
    whiteSiteListEnabled: boolean
    whiteAppListEnabled: boolean
    displayBindInfo: boolean
    studentHandsUpEnabled?: boolean
    USBControlEnable?: boolean
    studentDeleteHomeworkDisable?: boolean
    /** Asked before the student client can be removed. Lives in memory and in the system's credential store only. */
    studentUninstallPassword?: string
  }
  studentDownloadDirSettingWithNoLogin?: StudentDownloadDir
  fileStorageDirSetting?: { homeworkDir?: string }
  forTeacherSetting: { autoBindDevice: boolean; broadcastOnlyScene: boolean; aiAjustBroadcast: boolean }
  debugSetting: { scrrenFPS: ScreenFps; screenResolution: ScreenConfigType }
}

/** Where students store the files they are sent: one of the fixed choices, or a folder of the teacher's own. */
export interface StudentDownloadDir {
  dirUid: string
  dirPath?: string
  dirType?: StudentDirType
}

export interface SettingsActions {
  setHandsUp(enabled: boolean): void
  setUSBControl(enabled: boolean): void
  setBlackscreenAfterOffline(enabled: boolean): void
  setWhiteAppListEnabled(enabled: boolean): void
  setWhiteSiteListEnabled(enabled: boolean): void
  setDisplayInfo(enabled: boolean): void
  setHomeworkDir(path: string): void
  setUnInstallPassword(password: string): void
}

export type SettingsStoreState = SettingsState & SettingsActions
