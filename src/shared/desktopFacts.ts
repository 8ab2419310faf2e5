import type { GlobalVars } from './exposed'

/** What the desktop process puts in front of the bridge's script, so that the page needn't ask for it. */
export interface DesktopFacts {
  globalVars: GlobalVars
  /** "\" on Windows. */
  pathSeparator: string
  /** The courseware player and other embedded pages, by key. */
  loadPaths: Record<string, { loadPath: string }>
}

/** Messages from the bridge to the desktop process. Those of the window system are in `ExposedObjects`' `mixWindow`. */
export const bridgeMessages = {
  log: 'bridge-log',
  exception: 'bridge-exception',
  /** Blocking: the name of a `PathHelper` operation and its arguments. */
  files: 'pathHelper',
  ipRanges: 'osHelper-getIpRange',
  encrypt: 'nativeHelper-encryptRequestParams',
  decrypt: 'nativeHelper-decryptResponseData',
  setProxy: 'proxyHelper-setProxy',
  setToken: 'proxyHelper-setToken',
} as const
