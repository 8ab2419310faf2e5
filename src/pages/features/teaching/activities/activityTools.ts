import type { TeachingActivityMember, TeachingActivityType, TeachingDevice } from '@pages/classroom'
import type { GlobalMessageOptions } from '@pages/features/global-message'
import type { ClipboardSharing } from '@pages/features/teaching/devices'
import type { GatewayClient } from '@pages/gateway'
import type { StoreApi } from '@pages/stores'
import type { GlobalStoreState } from '@pages/stores/global'
import type { SettingsState } from '@pages/stores/settings'
import type { MessageOptions } from '@pages/ui-kit'
import type { ChildWindowObject } from '@pages/window-system'
import type { MervikCommands } from '@shared/channels/mervik'
import type { LinkCommands } from '@shared/channels/rpcLink'
import type { AccDownloadCommands } from '@shared/channels/transfers'
import type { YkrCommands } from '@shared/channels/ykr'
import type { PathHelper } from '@shared/exposed'
import type { Logger } from '@shared/logger'
import type { ConfirmActivityConflict } from './activityManager'
import type { createTeachingDetails } from './teachingDetails'

/** What the activities reach in the world outside. */
export interface ActivityTools {
  store: Pick<StoreApi<GlobalStoreState>, 'get' | 'set'>
  settings(): SettingsState
  gateway: GatewayClient
  /** The classroom service. */
  ws: Pick<LinkCommands, 'call' | 'on'>
  ykr: Pick<YkrCommands, 'forwardToStudent' | 'onReceiveStudentNotify'>
  accDownload: Pick<AccDownloadCommands, 'downloadFile'>
  paths(): Pick<PathHelper, 'join' | 'generateDirPath' | 'deletePath' | 'renamePath'>
  mervik: Pick<MervikCommands, 'push'>
  logger: Pick<Logger, 'info' | 'error'>
  /** Answers other windows. */
  handle(name: string, handler: (sender: unknown, ...args: any[]) => unknown): void
  buildActivityMembers(type: TeachingActivityType, devices: TeachingDevice[]): TeachingActivityMember[]
  canJoinCheck(device: TeachingDevice, type: TeachingActivityType): { can: boolean; errorText?: string }
  recordTeachingDetail: ReturnType<typeof createTeachingDetails>
  /** The folder of the class in the cloud that students hand their homework in to. */
  getClassWorkDir(of: { storageUid: string; classUid: string }): Promise<{ dirUid: string }>
  clipboardSharing(): Pick<ClipboardSharing, 'startClipboardSharing' | 'stopClipboardSharing'>
  confirmActivityConflict: ConfirmActivityConflict
  showMessage(message: MessageOptions | undefined): void
  tellEverywhere(msg: string, options: GlobalMessageOptions): void
  mainWindow(): Pick<ChildWindowObject, 'isFullScreen' | 'minimize'> | undefined
  closeFullscreenPreview(): void
  showTeachingToolbar(keepMain?: boolean): void
  closeTeachingWindows(options: { classGoesOn: boolean }): void
  clearScreenRecords(): void
}
