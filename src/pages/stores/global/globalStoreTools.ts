import type { GatewayClient } from '@pages/gateway'
import type { IotCommands } from '@shared/channels/iot'
import type { MervikCommands } from '@shared/channels/mervik'
import type { LinkCommands } from '@shared/channels/rpcLink'
import type { Logger } from '@shared/logger'
import type { StoreApi } from '../types'
import type { ChildWindowManager } from '@pages/window-system/ChildWindowManager'
import type { SettingsState } from '../settings/types'
import type { GlobalStoreState } from './types'

/** What the actions of the store reach in the world outside. */
export interface GlobalStoreTools {
  gateway: GatewayClient
  /** Base address of the account service. */
  accountUrl: string
  /** The classroom service. */
  ws: Pick<LinkCommands, 'call' | 'on' | 'connected'>
  /** The storage driver. */
  accWs: Pick<LinkCommands, 'on' | 'connected'>
  iot: Pick<IotCommands, 'getDeviceInfo' | 'onDeviceInfoUpdate' | 'onPull' | 'push'>
  settings(): Pick<SettingsState, 'forTeacherSetting'>
  windows: Pick<ChildWindowManager, 'get' | 'show'>
  mervik: Pick<MervikCommands, 'setCommonProps'>
  logger: Pick<Logger, 'error'>
  /** Named in every report of an error. */
  setErrorReportUser(user: { id: string; cpp_version: string }): void
}

export type Slice<Members> = (store: StoreApi<GlobalStoreState>, tools: GlobalStoreTools) => Members
