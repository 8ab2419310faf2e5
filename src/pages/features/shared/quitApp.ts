import { LoggerClient, SystemClient } from '@pages/channels'
import { endTeaching } from '@pages/session'
import { GlobalStore } from '@pages/stores/global'

/** Ends the app, and before it a running class: nobody would be left to give the students their screens back. */
export async function quitApp() {
  if (GlobalStore.get().isTeaching()) {
    await endTeaching().catch((error: unknown) => LoggerClient.error('quitApp', error))
  }
  await SystemClient.quitApp()
}
