import type { UpdateCheckResult } from '@shared/update'
import { AppUpdaterClient, LoggerClient, WsClient } from '@pages/channels'
import type { ConfirmHandle } from '@pages/ui-kit'
import { showUpdatePrompt } from '../updateDialogs'

/** Reports each update that runs already or that the user accepts. Returns what ends the watch. */
export function watchUpdates(takeUp: (result: UpdateCheckResult) => void) {
  let prompt: ConfirmHandle | undefined
  const stopNews = AppUpdaterClient.onAutoUpdate((result) => {
    prompt?.destroy()
    prompt = result ? showUpdatePrompt(result, () => takeUp(result)) : undefined
  })
  const stopWaiting = onceConnected(() => void catchUp(takeUp))
  return () => {
    stopNews()
    stopWaiting()
  }
}

/** Runs the action as soon as the classroom service can be reached, and only once. */
function onceConnected(action: () => void) {
  let hasRun = false
  const run = () => {
    if (hasRun) return
    hasRun = true
    stopListening()
    action()
  }
  const stopListening = WsClient.on('Open', run)
  void WsClient.isConnected().then((isConnected) => isConnected && run())
  return stopListening
}

/** An update may have gone on while no window of the app was there. */
async function catchUp(takeUp: (result: UpdateCheckResult) => void) {
  await AppUpdaterClient.checkVersionMatch().catch((error) => LoggerClient.error('checkVersionMatch error', error))
  try {
    const { isUpdating, progress } = await AppUpdaterClient.isUpdating()
    const waitsForSetup = progress?.stage === 'download' && progress.progress === 100
    if (!isUpdating && !waitsForSetup) return
  } catch (error) {
    return LoggerClient.error('isUpdating error', error)
  }
  try {
    const result = await AppUpdaterClient.checkUpdate()
    if (result.action !== 'newest') takeUp(result)
  } catch (error) {
    LoggerClient.error('checkUpdate error', error)
  }
}
