import { appUpdaterChannel } from '@shared/channels/appUpdater'
import { clipboardChannel } from '@shared/channels/clipboard'
import { examParseChannel } from '@shared/channels/examParse'
import { fileOpenChannel } from '@shared/channels/fileOpen'
import { iotChannel } from '@shared/channels/iot'
import {
  panelChannel,
  panelStartMenuChannel,
  panelStatusNotifierChannel,
  panelTaskbarWindowChannel,
} from '@shared/channels/linuxPanel'
import { loginChannel } from '@shared/channels/login'
import { mervikChannel } from '@shared/channels/mervik'
import { accWsChannel, wsChannel } from '@shared/channels/rpcLink'
import { systemChannel } from '@shared/channels/system'
import { accDownloadChannel, accNodeChannel, accUploadChannel } from '@shared/channels/transfers'
import { ykrChannel } from '@shared/channels/ykr'
import { createClient } from './createClient'

/** The classroom service. */
export const WsClient = createClient(wsChannel)
export const YkrClient = createClient(ykrChannel)
export const IotClient = createClient(iotChannel)
export const LoginClient = createClient(loginChannel)
export const FileOpenClient = createClient(fileOpenChannel)
/** Analytics. */
export const MervikClient = createClient(mervikChannel)
export const ExamParseClient = createClient(examParseChannel)
export const ClipboardClient = createClient(clipboardChannel)
export const AppUpdaterClient = createClient(appUpdaterChannel)

/** The storage driver: the raw link, peers on the local network, and transfers. */
export const AccWsClient = createClient(accWsChannel)
export const AccNodeClient = createClient(accNodeChannel)
export const AccDownloadClient = createClient(accDownloadChannel)
export const AccUploadClient = createClient(accUploadChannel)

const system = createClient(systemChannel)
export const SystemClient: typeof system = { ...system, openAtLogin: (enable = true) => system.openAtLogin(enable) }

/** For the panel windows of Linux desktops. Nothing answers these channels yet, so every invoke fails. */
export const linuxPanelClients = {
  window: createClient(panelTaskbarWindowChannel),
  notifier: createClient(panelStatusNotifierChannel),
  panel: createClient(panelChannel),
  startMenu: createClient(panelStartMenuChannel),
}
