import { GlobalStore } from '@pages/stores/global'
import { showMessage } from '@pages/ui-kit'
import { getCurrentWindow } from '@pages/window-system/frame/useCurrentWindow'

/** The views of the window, as it is told in its extra state {type}. */
export enum ControlView {
  applications = 'application_white_list',
  violations = 'violation_record_list',
  webSites = 'site_white_list',
}

/** Whether the shown view holds what would be lost with it. */
export const unsaved = { current: false }

export const showView = (type: ControlView) => getCurrentWindow()?.show({ type })
export const closeWindow = () => getCurrentWindow()?.close()

/** The teacher reads the message before the window goes. */
const closeAfterMs = 500

export function confirmSaved() {
  showMessage({ msg: '设置成功', type: 'success' })
  setTimeout(closeWindow, closeAfterMs)
}

export const onlineDevices = () => GlobalStore.get().getOnlineDevices()
