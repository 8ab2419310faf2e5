import { AccDownloadClient, LoggerClient, MervikClient, WsClient, YkrClient } from '@pages/channels'
import { globalMessageClient } from '@pages/features/global-message'
import {
  buildActivityMembers,
  canJoinCheck,
  closeFullscreenPreview,
  runningClass,
} from '@pages/features/teaching/devices'
import { getClassWorkDir } from '@pages/files'
import { GatewayClient } from '@pages/gateway'
import { closeTeachingWindows, showTeachingToolbar } from '@pages/session'
import { GlobalStore } from '@pages/stores/global'
import { SettingsStore } from '@pages/stores/settings'
import { showMessage } from '@pages/ui-kit'
import { ChildWindowManager, windowMessageChannel } from '@pages/window-system'
import { WindowKey } from '@shared/window-keys'
import type { ActivityManager as Manager } from './activityManager'
import { confirmActivityConflict } from './confirmActivityConflict'
import { createActivityManager } from './manager/createActivityManager'
import { createTeachingDetails } from './teachingDetails'

export type { ActivityManagerEvent, ConfirmActivityConflict, CreateActivityOptions } from './activityManager'
export type { LessonActivityData } from './kinds/classwork/LessonActivity'
export type { BlackScreenData } from './kinds/device-control/BlackScreen'
export type { InitialActivityState, MemberChanges, TeachingActivity } from './teachingActivity'
export { TeachingDetailType } from './teachingDetails'

/** Keeps a record in the cloud of what the class does. */
export const recordTeachingDetail = createTeachingDetails({ store: GlobalStore, gateway: GatewayClient })

/** The activities of the running class. The main window runs it; other windows use `ActivityProxy`. */
export const ActivityManager: Manager = createActivityManager({
  store: GlobalStore,
  settings: () => SettingsStore.get(),
  gateway: GatewayClient,
  ws: WsClient,
  ykr: YkrClient,
  accDownload: AccDownloadClient,
  paths: () => window.pathHelper,
  mervik: MervikClient,
  logger: LoggerClient,
  handle: windowMessageChannel.handle,
  buildActivityMembers,
  canJoinCheck,
  recordTeachingDetail,
  getClassWorkDir,
  clipboardSharing: () => runningClass.clipboardSharing,
  confirmActivityConflict,
  showMessage,
  tellEverywhere: globalMessageClient.message,
  mainWindow: () => ChildWindowManager.getInstance().get(WindowKey.main),
  closeFullscreenPreview,
  showTeachingToolbar,
  closeTeachingWindows,
  clearScreenRecords: () => runningClass.screenRecord.clearRecords(),
})
