import type { WindowPosition } from '@shared/window-geometry'

export const isLinux = () => globalThis.GLOBAL_VARS?.platform === 'linux'

/** Size and place of the teaching toolbar. Only on Linux does it shrink to a handle at the top of the screen. */
export function teachingToolbarRect(isCollapsed: boolean) {
  const centredAt = (top: number): WindowPosition => ({ horizontal: 'center', top })
  if (!isLinux()) return { width: 497, height: 90, position: centredAt(0) }
  return isCollapsed
    ? { width: 108, height: 8, position: centredAt(0) }
    : { width: 497, height: 58, position: centredAt(32) }
}
