/*
 * Plays whole updates through the drawn pages: offers, progress, failures and the restart.
 * playUpdates stands in for the desktop process and is set up first; each test then pushes news,
 * clicks the buttons and waits for texts in the document. The last tests check only how errors are
 * worded.
 */
import { WindowKey } from '@shared/window-keys'
import { expect, onTestFinished, test, vi } from 'vitest'
import { click, draw } from '@pages/ui-kit/testing/draw'
import { ToastManager } from '@pages/ui-kit'
import { openTestWindow } from '@pages/window-system/testing/openTestWindow'
import { ForceUpdateWatcher } from './index'
import ManualUpdatePage from './manual/ManualUpdatePage'
import { playUpdates } from './testing/playUpdates'
import { showUpdateError } from './updateDialogs'

/**
 * Looks at the whole body, since dialogs and messages needn't be inside the drawn component. It
 * retries, because news passes through promises and timers first.
 */
const shows = (text: string) => vi.waitFor(() => expect(document.body.textContent).toContain(text))

function openWindow(cKey: string) {
  const testWindow = openTestWindow({ cKey, width: 440, height: 204 })
  onTestFinished(testWindow.close)
  return testWindow
}

test('an accepted update opens its window; a later offer replaces the dialog of an earlier one', async () => {
  const { asked, pushNews } = playUpdates()
  // The window is opened under the same key that showManualUpdateWindow uses, so its show can be
  // watched.
  const { currentWindow } = openWindow(WindowKey.manualUpdate)
  const show = vi.spyOn(currentWindow, 'show')
  draw(<ForceUpdateWatcher />)
  pushNews({ targetVersion: '1.9' })
  await shows('发现新版本 1.9')
  pushNews({ targetVersion: '2.0' })
  await shows('发现新版本 2.0')
  // The first prompt must have been destroyed, or there would be two dialogs.
  expect(document.querySelectorAll('[role=dialog]')).toHaveLength(1)
  click('更新软件')
  // The window is shown only after startDownload has resolved, hence the wait.
  await vi.waitFor(() => expect(show).toHaveBeenCalled())
  expect(asked.startDownload).toHaveBeenCalledOnce()
})

// Nothing is pushed at the start: the watcher finds the update by itself. isUpdating is false, but
// a download at 100 still waits for its set-up, so catchUp asks checkUpdate and takes up the
// forced result.
test('a forced update that was downloaded while no window was open is taken up and restarts the app', async () => {
  const { asked, pushProgress } = playUpdates({
    status: { isUpdating: false, progress: { stage: 'download', progress: 100 } },
    check: { action: 'force' },
  })
  draw(<ForceUpdateWatcher />)
  await shows('版本下载中...')
  // News of the set-up moves the download view on through onOtherStage.
  pushProgress({ stage: 'setup', progress: 20 })
  await shows('版本安装中...')
  pushProgress({ stage: 'setup', progress: 100 })
  // The service repeats its news; the second 100 must not relaunch again.
  pushProgress({ stage: 'setup', progress: 100 })
  await vi.waitFor(() => expect(asked.manualRelaunch).toHaveBeenCalledWith('dravo-ykr-teacher'))
  expect(asked.manualRelaunch).toHaveBeenCalledOnce()
})

test('a forced update without a download of ours opens the page of the installer and quits', async () => {
  const { asked, pushNews } = playUpdates()
  // This promise never settles, so the test passes only if quitting doesn't wait for the page to
  // open.
  asked.openWebUrl.mockReturnValue(new Promise(() => {}))
  draw(<ForceUpdateWatcher />)
  pushNews({ action: 'force', isDelta: false })
  await shows('强制升级 2.0')
  click('更新软件')
  expect(asked.openWebUrl).toHaveBeenCalledWith('https://school.example/client')
  expect(asked.quitApp).toHaveBeenCalledOnce()
})

// Goes through both stages in one window: 440 by 204 at first, 420 by 156 for the failure, 440 by
// 204 after the retry, and 420 by 170 for the restart prompt.
test('the update window fits itself to a failure, goes on after a retry and asks for the restart in the end', async () => {
  const { asked, pushProgress } = playUpdates()
  const { currentWindow } = openWindow(WindowKey.manualUpdate)
  const show = vi.spyOn(currentWindow, 'show')
  const size = () => [currentWindow.getRect().width, currentWindow.getRect().height]
  draw(<ManualUpdatePage />)
  await shows('版本下载中...')
  // An errorMessage counts as a failure whatever the progress says, so the 30 is never drawn.
  pushProgress({ stage: 'download', progress: 30, errorMessage: 'disk full' })
  await shows('版本下载异常')
  expect(size()).toEqual([420, 156])
  click('重 试')
  expect(asked.startDownload).toHaveBeenCalledOnce()
  // The former size comes back through a request that the click doesn't wait for.
  await vi.waitFor(() => expect(size()).toEqual([440, 204]))

  pushProgress({ stage: 'setup', progress: 50 })
  await shows('版本安装中...')
  pushProgress({ stage: 'setup', progress: 100 })
  await shows('安装完成，是否重启并应用新版本。')
  expect(size()).toEqual([420, 170])
  // Once for the failure and once for the restart prompt, as the window may be hidden both times.
  expect(show).toHaveBeenCalledTimes(2)
  click('立即重启')
  await vi.waitFor(() => expect(asked.manualRelaunch).toHaveBeenCalledOnce())
})

// The third case has a known text inside an Error, and must still be told as unknown.
for (const [error, text] of [
  ['check update failed: 502', '网络异常，请稍后再试'],
  ['ws not connected, call error', '服务启动中，请稍后再试'],
  [new Error('ws not connected'), '未知错误，请稍后再试'],
] as const) {
  test(`${error} is told as ${text}`, async () => {
    // The message would otherwise stay in the body that the next case searches.
    onTestFinished(ToastManager.destroy)
    showUpdateError(error)
    await shows(text)
  })
}
