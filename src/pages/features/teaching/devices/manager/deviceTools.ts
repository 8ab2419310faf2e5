import type { ReactNode } from 'react'
import type { TeachingDevice, WakeUpDevice } from '@pages/classroom'
import type { GatewayClient } from '@pages/gateway'
import type { StoreApi } from '@pages/stores'
import type { GlobalStoreState } from '@pages/stores/global'
import type { SettingsState } from '@pages/stores/settings'
import type { MessageOptions } from '@pages/ui-kit'
import type { FileOpenCommands } from '@shared/channels/fileOpen'
import type { IotCommands } from '@shared/channels/iot'
import type { MervikCommands } from '@shared/channels/mervik'
import type { LinkCommands } from '@shared/channels/rpcLink'
import type { SystemCommands } from '@shared/channels/system'
import type { AccDownloadCommands, AccNodeCommands } from '@shared/channels/transfers'
import type { YkrCommands } from '@shared/channels/ykr'
import type { Logger } from '@shared/logger'
import type { RunningClass } from '../runningClass'

/** What the device manager reaches in the world outside. */
export interface DeviceTools {
  store: Pick<StoreApi<GlobalStoreState>, 'get' | 'set'>
  settings(): SettingsState
  gateway: GatewayClient
  /** The classroom service. */
  ws: Pick<LinkCommands, 'call' | 'on' | 'isConnected'>
  ykr: Pick<YkrCommands, 'forwardToStudent' | 'onReceiveStudentNotify'>
  iot: Pick<IotCommands, 'onPull'>
  /** The storage driver: its link, the local network and downloads. */
  accWs: Pick<LinkCommands, 'on'>
  accNode: Pick<AccNodeCommands, 'listNode'>
  accDownload: Pick<AccDownloadCommands, 'downloadFile' | 'listFinishRecords' | 'clearRecords' | 'onUpdate'>
  fileOpen: Pick<FileOpenCommands, 'getPath' | 'openLocation'>
  system: Pick<SystemCommands, 'wakeUp'>
  mervik: Pick<MervikCommands, 'push'>
  logger: Pick<Logger, 'info' | 'error'>
  /** The devices of a room as they are known without the cloud. */
  wakeUpList(groupUid: string): Promise<WakeUpDevice[]>
  /** Tells devices that have come online the teacher's settings for students. */
  sendStudentConfig(devices: TeachingDevice[]): unknown
  /** What else runs in a class and is to hear of its devices. */
  partners: Pick<RunningClass, 'activities' | 'seating' | 'screenRecord' | 'examNotifier'>
  showMessage(message: MessageOptions): void
  ask(question: Question): Promise<boolean>
  /** Seconds until the devices shut down, 0 for at once. Nothing: the teacher declined. */
  askShutdownDelay(title: string): Promise<number | undefined>
}

export interface Question {
  title: string
  content?: ReactNode
  okText?: string
}
