import type { Unsubscribe } from '../exposed'
import type { UpdateCheckResult, UpdateProgress, UpdateStatus } from '../update'
import type { ChannelContract } from './channelContract'

export interface AppUpdaterCommands {
  checkUpdate(): Promise<UpdateCheckResult>
  checkVersionMatch(): Promise<unknown>
  isUpdating(): Promise<UpdateStatus>
  startDownload(): Promise<unknown>
  startSetup(): Promise<unknown>
  enableAutoPackageUpdateSetup(enable: boolean): Promise<unknown>
  /** The user put the offered update off. */
  disableCurrentLatestVersionNotification(): Promise<unknown>
  manualRelaunch(appName: string): Promise<void>
  onAutoUpdate(handler: (result: UpdateCheckResult) => void): Unsubscribe
  onProgress(handler: (progress: UpdateProgress) => void): Unsubscribe
}

export const appUpdaterChannel: ChannelContract<AppUpdaterCommands> = {
  name: 'AppUpdater',
  commands: {
    checkUpdate: 'invoke',
    checkVersionMatch: 'invoke',
    isUpdating: 'invoke',
    startDownload: 'invoke',
    startSetup: 'invoke',
    enableAutoPackageUpdateSetup: 'invoke',
    disableCurrentLatestVersionNotification: 'invoke',
    manualRelaunch: 'invoke',
    onAutoUpdate: 'listen',
    onProgress: 'listen',
  },
}
