import { WindowKey } from '@shared/window-keys'
import { LoggerClient } from '../../channels'
import { GlobalStore } from '../../stores/global'
import { ChildWindowManager } from '../../window-system'

/** Opens the app for the user: the main window, or the login window while nobody is signed in. */
export function clickApp() {
  const { userInfo, isNoLoginMode } = GlobalStore.get()
  const manager = ChildWindowManager.getInstance()
  if (userInfo || isNoLoginMode()) {
    manager.show(WindowKey.main)
    LoggerClient.info('mixWindow', 'clickApp', 'main')
  } else {
    LoggerClient.info('mixWindow', 'clickApp', 'login')
    manager.show(WindowKey.login)
  }
}
