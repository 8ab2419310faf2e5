import { AccNodeClient, IotClient, LoggerClient, MervikClient, SystemClient } from '@pages/channels'
import { openWebPage } from '@pages/features/shared/openOutside'
import { openQuestion } from '@pages/features/shared/openQuestion'
import { DeviceManager } from '@pages/features/teaching/devices'
import { GatewayClient } from '@pages/gateway'
import * as session from '@pages/session'
import { CrossTeachingStore } from '@pages/stores/cross-teaching'
import { GlobalStore } from '@pages/stores/global'
import { showMessage } from '@pages/ui-kit'
import type { TeachingTools } from './teachingTools'

/** The world outside as this page reaches it. */
export const pageTools: TeachingTools = {
  store: GlobalStore,
  session,
  gateway: GatewayClient,
  accNode: AccNodeClient,
  iot: IotClient,
  system: { openWebUrl: openWebPage, quitApp: () => SystemClient.quitApp() },
  mervik: MervikClient,
  logger: LoggerClient,
  fetchDevicesAhead: (...clazz) => DeviceManager.fetchDevicesAhead(...clazz),
  devicesOfRoom: (groupUid) => CrossTeachingStore.get().wakeupDeviceMap[groupUid] ?? [],
  openDialog: openQuestion,
  showMessage,
}
