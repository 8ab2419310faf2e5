import { LoggerClient, WsClient, YkrClient } from '@pages/channels'
import { GlobalStore } from '../global'
import { SettingsStore } from './settingsStore'
import { createStudentConfigSender } from './studentConfigSender'

export { autoStart } from './autoStart'
export { SettingsStore } from './settingsStore'
export { StudentConfigType } from './studentConfigSender'
export { StudentDirType, studentDirChoices, type StudentDirChoice } from './studentDirChoices'
export type { SettingsState, StudentDownloadDir } from './types'

export const NormalStudentConfigSender = createStudentConfigSender({
  settings: () => SettingsStore.get(),
  onlineDevices: () => GlobalStore.get().getOnlineDevices(),
  ws: WsClient,
  ykr: YkrClient,
  logger: LoggerClient,
})
