import { WsClient } from '@pages/channels'
import { SettingsStore } from '../settings'
import { createDeviceControlService } from './deviceControlService'
import { DeviceControlStore } from './deviceControlStore'

export { DeviceControlStore } from './deviceControlStore'
export { displayName, markAllowed, processKey, toProcessInfo } from './processInfo'
export type * from './types'

export const DeviceControlService = createDeviceControlService({
  ws: WsClient,
  settings: () => SettingsStore.get(),
  lists: () => DeviceControlStore.get(),
})
