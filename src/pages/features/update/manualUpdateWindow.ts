import { WindowKey } from '@shared/window-keys'
import { ChildWindowManager } from '@pages/window-system'

export const manualUpdateWindowKey = WindowKey.manualUpdate

export function showManualUpdateWindow() {
  ChildWindowManager.getInstance().show(manualUpdateWindowKey)
}

/** Also while it is hidden: the update goes on. */
export function isManualUpdateWindowOpen(): boolean {
  return ChildWindowManager.getInstance().get(manualUpdateWindowKey)?.isDestroyed() === false
}
