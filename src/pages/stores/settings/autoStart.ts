import { LoggerClient, SystemClient } from '@pages/channels'
import { SettingsStore } from './settingsStore'

/** Starts the app with the system. */
export const autoStart = {
  enable(flag: boolean) {
    LoggerClient.info('autoStart', flag)
    SystemClient.openAtLogin(flag).catch((error: unknown) => LoggerClient.error('autoStart', error))
  },
  /** As the teacher has chosen. */
  reSet() {
    autoStart.enable(Boolean(SettingsStore.get().appSetting.openAtLogin))
  },
}
