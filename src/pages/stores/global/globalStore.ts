import { setUser } from '@sentry/core'
import { AccWsClient, IotClient, LoggerClient, MervikClient, WsClient } from '@pages/channels'
import { AppEnvConfig, connectGateway, GatewayClient, withoutGaps } from '@pages/gateway'
import { ChildWindowManager, type ManagedPage } from '@pages/window-system/ChildWindowManager'
import { createCrossWindowStore, draftMiddleware, IndexedDbCacheStorage, PersistStorage } from '..'
import { SettingsStore } from '../settings/settingsStore'
import type { StoreRecord } from '../types'
import { createGlobalState } from './createGlobalState'

/** The signed-in teacher, this computer and the running class, as every window sees them. */
export const GlobalStore = createCrossWindowStore(
  {
    storageKey: 'global-storage',
    storageCreator: () =>
      new PersistStorage({
        name: ChildWindowManager.CACHE_KEY,
        version: 1,
        migrate: renameLoginPanel,
        cacheStorage: () => new IndexedDbCacheStorage(),
        noCacheProps: [
          'thumbnailScreen',
          'thumbnailScreens',
          'borderInstances',
          'currentBorderInstanceType',
          'workspaceClassesEditModalVisible',
          'groupWorkspaceClasses',
          'showFileTransferModal',
          'deviceBindModalVisible',
          'initDataLoading',
          'currentMainTabKey',
        ],
        // Lists of the cloud were once saved with their gaps.
        fromSaved: (saved) => withoutGaps(saved) as StoreRecord,
        // Devices report all the time.
        saveGapMs: 1000,
      }),
  },
  draftMiddleware(
    createGlobalState({
      gateway: GatewayClient,
      accountUrl: AppEnvConfig.servers.account.url,
      ws: WsClient,
      accWs: AccWsClient,
      iot: IotClient,
      settings: () => SettingsStore.get(),
      windows: ChildWindowManager.getInstance(globalThis as ManagedPage),
      mervik: MervikClient,
      logger: LoggerClient,
      setErrorReportUser: setUser,
    }),
    { autoFreeze: false },
  ),
)

function renameLoginPanel(state: StoreRecord, savedVersion: number) {
  if (savedVersion !== 0 || !('showLoginPannel' in state)) return
  state.showLoginPanel = state.showLoginPannel
  delete state.showLoginPannel
}

connectGateway({
  userToken: () => GlobalStore.get().userInfo?.token,
  followTeacher: () => GlobalStore.get().followTeacher(),
  deviceToken: () => GlobalStore.get().deviceToken,
  ipAddress: () => GlobalStore.get().deviceBindInfo?.ipAddress,
  isLoginMode: () => GlobalStore.get().isLoginMode(),
  refreshDeviceToken: () => GlobalStore.get().refreshDeviceToken(),
})
