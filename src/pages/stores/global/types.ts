import type {
  AppUserMode,
  BoardConfig,
  BoardType,
  CallStatus,
  ClassStageGroup,
  DeviceBindInfo,
  DeviceDisplayKey,
  DeviceInfo,
  DeviceSortKey,
  GroupInfo,
  HomeworkCollectWindow,
  InClassInfo,
  MonitorStatus,
  PowerStatus,
  PreemptStudentRecord,
  ScreenConfig,
  StudentConnectStatus,
  TeachingActivityState,
  TeachingActivityType,
  TeachingDevice,
  TeachingNotice,
  ThumbnailScreen,
  UserInfo,
  VideoShm,
  WorkspaceClass,
} from '@pages/classroom'
import type { IotDeviceInfo } from '@shared/channels/iot'
import type { DeviceFacts } from '@shared/deviceFacts'

/** A root folder of the teacher's cloud files. */
export interface RootDir {
  dirUid: string
  dirName: string
  dirType: string
}

export interface UserState {
  /** null: signed out. */
  userInfo: UserInfo | null
  showLoginPanel: boolean
  showFileTransferModal: boolean
  initDataLoading: boolean
  userPermissionInfo: { schoolStudentNum?: number; isUserInBindingShool?: boolean }
  /** Route of the main window's tab. */
  currentMainTabKey: string
  /** First-use guides that each user has seen. */
  userLeadingTagsMapWithDevice: Record<string, { firstManageTeachingClasses: boolean }>
  userManageUnitList?: { unitId: string }[]
  userIsManager?: boolean | null
  appUserMode?: AppUserMode | null
  lastLoginUserName?: string
}

export interface TeachingState {
  /** null: no class runs. */
  inClassInfo: InClassInfo | null
  teachingActivityStates: TeachingActivityState[]
  teachingDevices: TeachingDevice[]
  /** This computer as a device of the room. */
  teacherDevice: TeachingDevice | null
  /** Newest first. */
  teachingNotices: TeachingNotice[]
  /** Notices that the teacher closed for the rest of the class. */
  teachingNoticeNotShowIds: string[]
  /** The app started by itself: the class left from before is to end. */
  startupEndTeaching: boolean
  teachingActivityLeading: { lessonActivity: boolean }
  teachingDeviceDisplayInfoKey: DeviceDisplayKey
  teachingDeviceSortKey?: DeviceSortKey
  preemptStduentRecords: PreemptStudentRecord[]
  /** By class. */
  latelyClassHomeWorkCacheMap: Record<string, HomeworkCollectWindow>
  thumbnailScreen: ThumbnailScreen
  thumbnailScreens: ThumbnailScreen[]
}

export interface DeviceState {
  device: DeviceInfo
  deviceBindModalVisible: boolean
  deviceBindInfo?: DeviceBindInfo
  deviceToken?: string
  deviceTokenRefreshLoading?: boolean
  /** This computer as the storage driver announces it on the local network. */
  deviceLocalNodeInfo?: Record<string, unknown>
}

export interface RoomState {
  groupInfoList?: GroupInfo[]
  localGroupInfoList?: GroupInfo[]
  /** The room chosen for teaching. */
  selectedGroupInfo?: GroupInfo | null
}

export interface FileStorageState {
  storageUid: string
  rootDirs: RootDir[]
  workspaceClasses: WorkspaceClass[]
  groupWorkspaceClasses: ClassStageGroup[]
  workspaceClassesEditModalVisible: boolean
  userHasVxFile?: boolean
}

export interface BoardState {
  borderInstances: Record<BoardType, BoardConfig | null>
  currentBorderInstanceType?: BoardType | null
}

export interface ToolbarState {
  teachingToolbarCollapsed: boolean
}

/** All that load something tell whether it is there now. What was known stays when it isn't. */
export interface UserActions {
  isLoginMode(): boolean
  isNoLoginMode(): boolean
  setNoLoginMode(): void
  clearAppUseMode(): void
  /** Reads the teacher's account by the token. Rejects when that fails. */
  fetchUserInfo(token: string): Promise<void>
  updateUserInfo(userInfo: UserInfo): void
  cleanUserInfo(): void
  /** Tells later whether the same teacher is still signed in. */
  followTeacher(): () => boolean
  fetchUserIsManager(): Promise<boolean>
  fetchUserPermissionInfo(unitId: string): Promise<boolean>
  clearUserPermissionInfo(): void
  getUserLeadingTagsWithDevice(): { firstManageTeachingClasses: boolean } | undefined
  clearFirstManageTeachingClassesTag(): void
  toggleLoginPanel(show: boolean): void
  toggleFileTransferModal(show: boolean): void
  toogleToCloudFileTab(): void
}

/** What the classroom service reports about the links to student devices. */
export interface StudentStatusReport {
  students: ({ teachingDeviceUid: string; status: StudentConnectStatus } & DeviceFacts)[]
}

export interface DeviceChanges {
  offlineDevices: TeachingDevice[]
  onlineDevices: TeachingDevice[]
}

export interface MonitorResult {
  students: { teachingDeviceUid: string; status: CallStatus | number; videoShm?: VideoShm | null }[]
}

export interface TeachingActions {
  isTeaching(): boolean
  getOnlineDevices(): TeachingDevice[]
  getOffLineDevices(): TeachingDevice[]
  getOnlineAndBindedDevices(): TeachingDevice[]
  /** Nothing for an empty report. */
  updateTeachingDeviceConnectStatus(report: StudentStatusReport): DeviceChanges | undefined
  updateAllTeachingDeviceToOffline(): DeviceChanges
  setTeachingDeviceMonitorStatus(
    devices: Pick<TeachingDevice, 'teachingDeviceUid' | 'retryStartMonitorCount'>[],
    status: MonitorStatus,
  ): void
  updateTeachingDeviceMonitorStatus(result: MonitorResult, screenConfig: ScreenConfig): void
  /** "join" adds the activity to the devices; any other action takes it away. */
  updateDeviceTeachingType(teachingDeviceUids: string[], action: string, type: TeachingActivityType): void
  clearDeviceTeachingType(): void
  /** Without `force`, connected devices count as on. */
  updateTeachingDevicePowerStatus(deviceUids: string[], status: PowerStatus, force?: boolean): void
  /** Ends the class on this computer only. */
  clearInClassInfo(): void
  pushTeachingNotice(notice: TeachingNotice): void
  removeTeachingNotice(id: string, byUser?: boolean): void
  syncTeachingNotice(): void
}

/** The slots in which students' screens are watched large. */
export interface PreviewActions {
  /** Fills the slots with these students and the screen with the main window. */
  batchShowStudentPreviewScreen(devices: TeachingDevice[], isVoiceCall?: boolean): void
  /** Starts the streams of all slots, or of those with these devices. */
  batchStartThumbnailScreenDeviceMonitor(isVoiceCall: boolean, teachingDeviceUids?: string[]): Promise<void>
  /** Ends the streams and empties the slots. */
  closeThumbnail(): true
  /** As the devices are now, in their own order. */
  getThumbnailStudents(): TeachingDevice[]
  /** Without a uid: the student of the single slot. */
  getThumbnailStudent(teachingDeviceUid?: string): TeachingDevice | undefined
  /** The single slot fills the screen, or no longer does. */
  updateThumbnailStatus(fullscreen: boolean): void
}

export interface DeviceActions {
  toggleDeviceBindModalVisible(visible: boolean): void
  updateDeviceInfo(report: IotDeviceInfo): void
  deviceIsBind(): boolean
  /** Gives nothing when the cloud can't be asked. In the background nobody hears of that. */
  fetchBindingUnitInfo(isBackground?: boolean): Promise<DeviceBindInfo | undefined>
  /** Follows the classroom service, the cloud's device link and the storage driver. Called once, by the host page. */
  initBaseInfo(): void
  /** Ignored while a refresh runs, unless forced. */
  refreshDeviceToken(force?: boolean): Promise<void>
}

export interface RoomActions {
  selectGroupInfo(groupInfo: GroupInfo): void
  getAllGroupInfoList(): GroupInfo[]
  fetchGroupInfo(noLogin?: boolean): Promise<boolean>
}

export interface FileStorageActions {
  initStorage(): Promise<boolean>
  toggleWorkspaceClassesEditModalVisible(visible: boolean): void
  fetchWorkspaceClasses(): Promise<boolean>
  findRootDir(dirType: string): RootDir | undefined
  clearFileStorage(): void
}

/** They act on the board of `currentBorderInstanceType`, if there is one. */
export interface BoardActions {
  getCurrentBoardConfig(): BoardConfig | null
  updateBoardConfig(config: BoardConfig): void
  toggleVxBoardMenu(): void
  showVxBoardMenu(): void
  hideVxBoardMenu(): void
}

export interface ToolbarActions {
  toggleTeachingToolbarCollapsed(): void
  collapseTeachingToolbar(): void
  expandTeachingToolbar(): void
}

export type GlobalState = UserState &
  TeachingState &
  DeviceState &
  RoomState &
  FileStorageState &
  BoardState &
  ToolbarState

export type GlobalActions = UserActions &
  TeachingActions &
  PreviewActions &
  DeviceActions &
  RoomActions &
  FileStorageActions &
  BoardActions &
  ToolbarActions

export type GlobalStoreState = GlobalState & GlobalActions
