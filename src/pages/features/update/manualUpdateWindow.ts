import { AppName, WindowKey } from '@shared/window-keys'
import { SystemClient } from '../../channels'
import { ChildWindowManager } from '../../window-system'

export const manualUpdateWindowKey = WindowKey.manualUpdate

export function showManualUpdateWindow() {
  ChildWindowManager.getInstance().show(manualUpdateWindowKey)
}

/** Also while it is hidden: the update goes on. */
export function isManualUpdateWindowOpen(): boolean {
  return ChildWindowManager.getInstance().get(manualUpdateWindowKey)?.isDestroyed() === false
}

/** Where the running app shows the progress of a hidden window. */
export async function updateHintTexts(): Promise<{ download: string; install: string }> {
  const answers = await Promise.all([AppName.ykrs, AppName.dare].map((name) => SystemClient.isApp(name)))
  if (answers.includes(true)) {
    return {
      download: '最小化至后台，进度可在“设置”-“功能设置”查看，下载并安装完成后，会提示重启。',
      install: '可最小化至后台，进度可在“设置”-“功能设置”处查看，下载并安装完成后，会提示重启。',
    }
  }
  const elsewhere = '可最小化至后台，进度可在“关于我们”处查看，下载并安装完成后，会提示重启。'
  return { download: elsewhere, install: elsewhere }
}
