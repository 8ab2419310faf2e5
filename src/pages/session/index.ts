import { GatewayClient, userTokenInvalid } from '@pages/gateway'
import { WindowKey } from '@shared/window-keys'
import {
  AccDownloadClient,
  AccNodeClient,
  AccUploadClient,
  AccWsClient,
  LoggerClient,
  MervikClient,
  WsClient,
} from '@pages/channels'
import { GlobalStore } from '@pages/stores/global'
import { SettingsStore } from '@pages/stores/settings'
import { ChildWindowManager, type ManagedPage } from '@pages/window-system/ChildWindowManager'
import { windowMessageChannel } from '@pages/window-system/messages/windowMessageChannel'
import { isParentWindow } from '@pages/window-system/pageRelations'
import { createSession } from './createSession'
import { onHostPage } from './onHostPage'
import type { ClassServices, Question, SessionTools } from './sessionTools'

export type { LogoutOptions } from './logout'
export type { ClassServices } from './sessionTools'
export { TeachingConfigCacheStore, teachingConfigCacheStorage } from './teachingConfigCacheStore'
export type { TeachingStatusResult } from './teachingStatus'

const page = globalThis as ManagedPage
const services: ClassServices = {}

/** A page hands over what it runs of a class before it calls anything here. */
export function provideClassServices(parts: ClassServices) {
  Object.assign(services, parts)
}

const tools: SessionTools = {
  store: GlobalStore,
  settings: () => SettingsStore.get(),
  gateway: GatewayClient,
  ws: WsClient,
  accWs: AccWsClient,
  accNode: AccNodeClient,
  accDownload: AccDownloadClient,
  accUpload: AccUploadClient,
  mervik: MervikClient,
  logger: LoggerClient,
  windows: ChildWindowManager.getInstance(page),
  messages: windowMessageChannel,
  isHostPage: 'document' in page && isParentWindow(),
  ask,
  services,
}

// The host page shows nothing, so it doesn't load the dialogs with itself.
async function ask(question: Question): Promise<boolean> {
  const { Confirm } = await import('@pages/ui-kit/confirm/Confirm')
  return new Promise((resolve) => {
    Confirm.info({ ...question, onOk: () => resolve(true), onCancel: () => resolve(false) })
  })
}

export const {
  accNode,
  checkTeachingStatus,
  clickApp,
  closeTeachingWindows,
  deleteTeaching,
  endTeaching,
  fetchClassTeachingStatus,
  fetchGroupTeachingStatus,
  fetchUserTeachingStatus,
  isTeachingEnding,
  logout,
  noLoginMode,
  resetTeachingActivityLeading,
  showTeachingToolbar,
  teachingDance,
} = createSession(tools)

onHostPage(tools, userTokenInvalid, (reason?: string) => void logout({ msg: false, tokenInValid: true, reason }))

if (page.__cKey__ === WindowKey.login) {
  void noLoginMode.takePartingMessage().then(async (message) => {
    if (message) (await import('@pages/ui-kit/toast/showMessage')).showMessage(message)
  })
}
