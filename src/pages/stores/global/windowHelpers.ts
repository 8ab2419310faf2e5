import type { WindowOpenNativeOptions } from '@pages/window-system/types'

const isWindows11 = () =>
  globalThis.GLOBAL_VARS?.platform === 'win32' && globalThis.GLOBAL_VARS.systemIdentifier === 'win11'

/** 13800001234 becomes 138****1234. */
export function maskPhone<Value>(phone: Value): Value | string {
  return typeof phone === 'string' ? phone.replace(/(\d{3})\d{4}(\d{4})/, '$1****$2') : phone
}

/** How a window is dragged. */
export const getDragWay = () => (isWindows11() ? 'css' : 'native')

/** Windows 11 draws the shadow itself. */
export const needWindowShadow = () => !isWindows11()

export function getFrameOptions(): WindowOpenNativeOptions {
  if (globalThis.GLOBAL_VARS?.platform === 'linux') return { transparent: false, frame: false, resizable: true }
  if (isWindows11()) return { transparent: false, frame: true, resizable: true, titleBarStyle: 'hidden' }
  return { transparent: true, frame: false, resizable: false }
}

/** The last part of a version is its build and doesn't count. */
export function isVersionAtLeast(required: string, actual: string): boolean {
  const [needed, given] = [required, actual].map((version) => version.split('.').slice(0, -1).map(Number))
  const differing = needed.findIndex((part, index) => part !== (given[index] ?? 0))
  return differing < 0 || (given[differing] ?? 0) > needed[differing]
}
