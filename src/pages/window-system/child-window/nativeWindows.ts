import type { WindowCommands } from '@shared/channels/window'
import type { Size } from '@shared/window-geometry'
import { WindowProxy } from '../../channels'
import type { PageHandle } from '../types'

/** What a window object needs of the machine. */
export interface NativeWindows {
  /** The new window's page, or null when the desktop process refuses to open it. */
  open(address: string, frameName: string, features: string): PageHandle | null
  /** Commands and events of the native window with this frame name. */
  get(frameName: string): WindowCommands
  /** The screen without system bars. */
  screenSize(): Size
  platform(): string
}

export const nativeWindows: NativeWindows = {
  open: (address, frameName, features) => window.open(address, frameName, features) as PageHandle | null,
  get: WindowProxy.getWindow,
  screenSize: () => ({ width: screen.availWidth, height: screen.availHeight }),
  platform: () => window.mixWindow.systemApi.platform,
}
