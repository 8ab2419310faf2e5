/*
 * Holds the dialogs that offer an update and ask for the restart, and the message for a failed
 * request. The prompts start the requests themselves and report back through callbacks, while the
 * returned handle lets the caller take a dialog away. A forced update changes what a refusal does:
 * it quits the app instead of putting the update off.
 */
import type { UpdateCheckResult } from '@shared/update'
import { AppUpdaterClient, LoggerClient, SystemClient } from '@pages/channels'
import { Confirm, showMessage, type ConfirmHandle, type ConfirmProps, type ConfirmTexts } from '@pages/ui-kit'
import { quitApp } from '../shared/quitApp'
import { relaunchAfterUpdate } from './relaunchAfterUpdate'
import styles from './updateDialogs.module.css'

/** Offers an update. `onStarted` follows a download that began, `onFinished` every answer but closing the app. */
export function showUpdatePrompt(
  result: UpdateCheckResult,
  onStarted?: () => void,
  onFinished?: () => void,
): ConfirmHandle {
  const { targetVersion, versionDesc, isDelta, downloadUrl } = result
  const isForced = result.action === 'force'

  // onFinished also follows a failed download, after the message; onStarted doesn't.
  async function download() {
    try {
      await AppUpdaterClient.startDownload()
      onStarted?.()
    } catch (error) {
      showUpdateError(error)
      LoggerClient.error(isForced ? 'force startDownload error' : 'startDownload error', error)
    }
    onFinished?.()
  }

  function fetchInstaller() {
    // The failure is caught here, so opening resolves either way and onFinished runs even if the
    // page couldn't be opened. A forced update quits without waiting for it.
    const opening = SystemClient.openWebUrl(downloadUrl).catch((error) => LoggerClient.warn('openWebUrl error', error))
    if (isForced) void quitApp()
    else void opening.then(onFinished)
  }

  // A forced update leaves before the notification is disabled, and onFinished isn't called.
  async function putOff() {
    if (isForced) return quitApp()
    void AppUpdaterClient.disableCurrentLatestVersionNotification()
    onFinished?.()
  }

  // The description of the version goes first; the general notice stands in only for a forced
  // update that has none.
  const notes = versionDesc || (isForced ? globalThis.GLOBAL_VARS?.notices.forcedUpdate : '')
  return Confirm.info({
    title: `${isForced ? '强制升级' : '发现新版本'} ${targetVersion}`,
    content: notes && <div className={styles.notes}>{notes}</div>,
    okText: '更新软件',
    cancelText: isForced ? '关闭软件' : '以后再说',
    // The dialog doesn't wait for the request.
    onOk: () => void (isDelta ? download() : fetchInstaller()),
    onCancel: () => void putOff(),
  })
}

type RestartOptions = Omit<ConfirmProps, keyof ConfirmTexts> & Pick<ConfirmProps, 'onOk'>

/** Asks whether to restart into the installed version. `onOk` follows "later", `onCancel` a restart that isn't ours. */
export function showRestartPrompt({ onOk, onCancel, ...frame }: RestartOptions = {}): ConfirmHandle {
  // The frame may override the mask but not the texts, which come after it. onOk and onCancel are
  // taken out of it because the prompt wraps them, and with their roles crossed.
  return Confirm.info({
    mask: false,
    ...frame,
    title: '安装完成，是否重启并应用新版本。',
    content: '该操作将中断当前任务，此情况下建议自行对设备重启。',
    okText: '立即重启',
    cancelText: '稍后重启',
    // After relaunching the teacher's app neither callback runs. For another app
    // relaunchAfterUpdate gives false and onCancel follows.
    async onOk() {
      if (!(await relaunchAfterUpdate())) onCancel?.()
    },
    onCancel() {
      onOk?.()
      void AppUpdaterClient.disableCurrentLatestVersionNotification()
    },
  })
}

/** The link's failures are texts; anything else is unknown. */
export function showUpdateError(error: unknown) {
  // An Error isn't searched, even when its message holds one of the known texts.
  const text = typeof error === 'string' ? error : ''
  let msg = '未知错误，请稍后再试'
  // The first match wins: "check update failed: ws not connected" is told as a network problem.
  if (text.includes('check update failed')) msg = '网络异常，请稍后再试'
  else if (text.includes('ws not connected')) msg = '服务启动中，请稍后再试'
  showMessage({ msg, type: 'error', top: 64 })
}
