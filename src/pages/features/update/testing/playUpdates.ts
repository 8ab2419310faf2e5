/*
 * Replaces the clients' calls with spies, so that update pages can be tested without a desktop
 * process. The pages subscribe through the mocked onProgress and onAutoUpdate, and a test then
 * drives them with pushProgress and pushNews. Call it before drawing, since the pages subscribe
 * and ask for the status as they mount.
 */
import type { UpdateCheckResult, UpdateProgress } from '@shared/update'
import { onTestFinished, vi } from 'vitest'
import { AppUpdaterClient, SystemClient, WsClient } from '@pages/channels'

/** Plays the desktop process for the update pages until the test ends. */
export function playUpdates({ status = { isUpdating: false }, check = {} }: Partial<Played> = {}) {
  const progressListeners = new Set<(progress: UpdateProgress) => void>()
  const newsListeners = new Set<(result: UpdateCheckResult) => void>()
  // Builds a subscribe function over one set. Like the real calls it returns what ends the
  // subscription, which the pages run when they unmount.
  const listen =
    <Handler>(listeners: Set<Handler>) =>
    (handler: Handler) => {
      listeners.add(handler)
      return () => void listeners.delete(handler)
    }
  // These only make the pages work and aren't handed to the test. As isConnected resolves to true,
  // watchUpdates catches up without an Open event, so WsClient.on needs no working listener.
  const spies = [
    vi.spyOn(AppUpdaterClient, 'onProgress').mockImplementation(listen(progressListeners)),
    vi.spyOn(AppUpdaterClient, 'onAutoUpdate').mockImplementation(listen(newsListeners)),
    vi.spyOn(AppUpdaterClient, 'isUpdating').mockResolvedValue(status),
    vi.spyOn(AppUpdaterClient, 'checkVersionMatch').mockResolvedValue(undefined),
    vi.spyOn(AppUpdaterClient, 'disableCurrentLatestVersionNotification').mockResolvedValue(undefined),
    vi.spyOn(WsClient, 'isConnected').mockResolvedValue(true),
    vi.spyOn(WsClient, 'on').mockReturnValue(() => {}),
    vi.spyOn(SystemClient, 'isApp').mockImplementation(async (name) => name === 'dravo-ykr-teacher'),
  ]
  // The requests a test may check or mock anew, such as an openWebUrl that never resolves.
  const asked = {
    checkUpdate: vi.spyOn(AppUpdaterClient, 'checkUpdate').mockResolvedValue(offer(check)),
    startDownload: vi.spyOn(AppUpdaterClient, 'startDownload').mockResolvedValue(undefined),
    startSetup: vi.spyOn(AppUpdaterClient, 'startSetup').mockResolvedValue(undefined),
    manualRelaunch: vi.spyOn(AppUpdaterClient, 'manualRelaunch').mockResolvedValue(undefined),
    quitApp: vi.spyOn(SystemClient, 'quitApp').mockResolvedValue(undefined),
    openWebUrl: vi.spyOn(SystemClient, 'openWebUrl').mockResolvedValue(undefined),
  }
  onTestFinished(() => {
    for (const spy of [...spies, ...Object.values(asked)]) spy.mockRestore()
  })
  return {
    asked,
    // Listeners run before this returns, but drawing and promises may follow later, so tests wait
    // for the result.
    pushProgress: (progress: UpdateProgress) => progressListeners.forEach((listener) => listener(progress)),
    pushNews: (result: Partial<UpdateCheckResult>) => newsListeners.forEach((listener) => listener(offer(result))),
  }
}

interface Played {
  status: Awaited<ReturnType<typeof AppUpdaterClient.isUpdating>>
  check: Partial<UpdateCheckResult>
}

/**
 * The given fields come last and win: offer({ action: 'force' }) is a forced update that still has
 * version 2.0.
 */
export const offer = (result: Partial<UpdateCheckResult> = {}): UpdateCheckResult => ({
  action: 'update',
  targetVersion: '2.0',
  versionDesc: '',
  isDelta: true,
  downloadUrl: 'https://school.example/client',
  ...result,
})
