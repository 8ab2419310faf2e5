import { AppName } from '@shared/window-keys'
import { AppUpdaterClient, SystemClient } from '@pages/channels'

/** Starts the new version of the teacher's app. Any other app only has its version checked; false for those. */
export async function relaunchAfterUpdate(): Promise<boolean> {
  const isTeacherApp = await SystemClient.isApp(AppName.dare)
  if (isTeacherApp) await AppUpdaterClient.manualRelaunch(AppName.dare)
  else await AppUpdaterClient.checkVersionMatch()
  return isTeacherApp
}
