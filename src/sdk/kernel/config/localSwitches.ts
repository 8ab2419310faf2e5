/** Switches for developers. A text that is neither "true" nor "false" is kept as it is. */
export interface DebugConfig {
  disableAutoSync?: boolean | string
  disableSavedCache?: boolean | string
  disableThumbnailRenderHTML?: boolean | string
}

const switchNames = ['disableAutoSync', 'disableSavedCache', 'disableThumbnailRenderHTML'] as const

let switches: DebugConfig | undefined

/** Read once a page, from keys such as "debug:disableAutoSync" in local storage. */
export function localSwitches(): DebugConfig {
  return (switches ??= readLocalSwitches(globalThis.localStorage))
}

export function readLocalSwitches(storage: Pick<Storage, 'getItem'> | undefined): DebugConfig {
  const found: DebugConfig = {}
  for (const name of switchNames) {
    const value = storage?.getItem(`debug:${name}`)
    if (value) found[name] = value === 'true' || (value === 'false' ? false : value)
  }
  return found
}
