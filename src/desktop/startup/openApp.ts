import type { Logger } from '@shared/logger'
import type { HostWindowService } from '../host-window'

/** Brings the app to the user: after a click on the tray, or when it is started a second time. */
export async function openApp(host: Pick<HostWindowService, 'getWindow' | 'messageChannel'>, logger: Logger) {
  const wrapper = host.getWindow()
  if (!wrapper?.native) return logger.info('openApp', 'no mixWindow')
  if (!wrapper.live) {
    logger.info('openApp', 'mixWindow showOrCreate')
    return wrapper.showOrCreate()
  }
  // The host page knows whether to show the main window or the login window.
  logger.info('openApp', 'click-tray')
  host.messageChannel.send('click-tray')
}
