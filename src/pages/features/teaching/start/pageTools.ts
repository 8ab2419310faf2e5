import { AccNodeClient, IotClient, LoggerClient, MervikClient, SystemClient } from '@pages/channels'
import { openWebPage } from '@pages/features/shared/openOutside'
import { DeviceManager } from '@pages/features/teaching/devices'
import { GatewayClient } from '@pages/gateway'
import * as session from '@pages/session'
import { CrossTeachingStore } from '@pages/stores/cross-teaching'
import { GlobalStore } from '@pages/stores/global'
import { Confirm, showMessage } from '@pages/ui-kit'
import { ChildWindowManager } from '@pages/window-system'
import { WindowKey } from '@shared/window-keys'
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
  openDialog(question) {
    // The answer card stays above all windows, right where the question appears. The toolbar brings it back.
    ChildWindowManager.getInstance().get(WindowKey.interaction)?.minimize()
    return Confirm.info(question)
  },
  showMessage,
}
