/** Opened web pages that are kept for the next time. */
export const webSiteHistoryLimit = 20

/** How a program's window opens on student devices. */
export const windowModeOptions = [
  { label: '默认', value: '0' },
  { label: '最小化', value: '2' },
  { label: '最大化', value: '1' },
] as const
