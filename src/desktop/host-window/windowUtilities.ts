import { createRequire } from 'node:module'
import { resolve } from 'node:path'

/** Effects that only Windows has. The handle is the window system's number for a window. */
export interface WindowUtilities {
  AttachToDesktop?(handle: number): void
  ResizeWindowForAllMonitor?(handle: number): void
  SetWindowBlur?(handle: number, on: boolean): void
  SetWindowRng?(handle: number, on: boolean): void
  SetWindowShadow?(handle: number, on: boolean): void
  WindowsSetParent?(child: number, parent: number): void
  WindowsSetForegroundWindow?(handle: number): void
  SwitchToNewDesktop?(...args: unknown[]): void
  OpenFullScreen?(...args: unknown[]): void
  CloseFullScreen?(...args: unknown[]): void
  StopComboKey?(): void
  RestoreComboKey?(): void
  IsWin11?(): number
}

/** The native addon, where there is one. Everything works without it, only plainer. */
export function loadWindowUtilities(platform: string = process.platform): WindowUtilities | undefined {
  if (platform !== 'win32') return undefined
  try {
    return createRequire(import.meta.url)(resolve(import.meta.dirname, '../native_modules/WinUtils_win32.node'))
  } catch {
    return undefined
  }
}
