import { WindowKey } from '@shared/window-keys'
import { ChildWindowManager } from '@pages/window-system'

/** The windows of the panel carry this title; the task bar leaves them out. */
export const panelTitle = 'ykr-linux-panel'

/** Messages between the windows of the panel. */
export const PanelMessage = {
  closeDetail: 'linux-panel-window-close',
  previewWindow: 'ykr-linux-panel-preview-window',
} as const

/** Pixels between the panel's floating windows and the edges of the screen. */
export const screenGap = 8

const manager = () => ChildWindowManager.getInstance()

export const showWindow = (key: WindowKey, state?: unknown) => manager().show(key, state)
export const hideWindow = (key: WindowKey) => manager().hide(key)
export const isWindowShown = (key: WindowKey) => manager().get(key)?.isShow() ?? false
