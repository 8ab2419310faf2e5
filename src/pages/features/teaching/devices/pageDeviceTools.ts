import {
  AccDownloadClient,
  AccNodeClient,
  AccWsClient,
  FileOpenClient,
  IotClient,
  LoggerClient,
  MervikClient,
  SystemClient,
  WsClient,
  YkrClient,
} from '@pages/channels'
import { askInClass, openFolder } from '@pages/features/shared'
import { GatewayClient } from '@pages/gateway'
import { teachingConfigCacheStorage } from '@pages/session'
import { CrossTeachingStore } from '@pages/stores/cross-teaching'
import { DeviceControlService } from '@pages/stores/device-control'
import { GlobalStore } from '@pages/stores/global'
import { NormalStudentConfigSender, SettingsStore } from '@pages/stores/settings'
import { showMessage } from '@pages/ui-kit'
import { ChildWindowManager } from '@pages/window-system'
import { WindowKey } from '@shared/window-keys'
import { askShutdownDelay } from './dialogs/askShutdownDelay'
import type { DeviceTools } from './manager/deviceTools'
import { runningClass } from './runningClass'

/** What the device manager reaches through this page. */
export const pageDeviceTools: DeviceTools = {
  store: GlobalStore,
  settings: () => SettingsStore.get(),
  gateway: GatewayClient,
  ws: WsClient,
  ykr: YkrClient,
  iot: IotClient,
  accWs: AccWsClient,
  accNode: AccNodeClient,
  accDownload: AccDownloadClient,
  fileOpen: { getPath: (name) => FileOpenClient.getPath(name), openLocation: openFolder },
  system: SystemClient,
  mervik: MervikClient,
  logger: LoggerClient,
  partners: runningClass,
  showMessage,
  ask: (question) => askInClass({ okText: '确 认', cancelText: '取 消', ...question }),
  askShutdownDelay,
  async wakeUpList(groupUid) {
    await teachingConfigCacheStorage.waitInitialed()
    return CrossTeachingStore.get().wakeupDeviceMap[groupUid] ?? []
  },
  sendStudentConfig(devices) {
    // What a device misses now, it is told when it next comes online.
    DeviceControlService.sendNetworkControlEnabled(devices).catch(() => {})
    DeviceControlService.sendProcessControlEnabled(devices).catch(() => {})
    const { discussion } = runningClass
    const isDiscussing = ChildWindowManager.getInstance().get(WindowKey.discussionBoard)?.isRunning()
    if (isDiscussing) discussion.notifyStudentStartDiscussion(devices)
    else discussion.notifyStudentEndDiscussion(devices)
    void NormalStudentConfigSender.sendAll(devices)
  },
}
