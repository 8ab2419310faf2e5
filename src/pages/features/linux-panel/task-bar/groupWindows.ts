import type { DesktopWindow } from '@shared/channels/linuxPanel'

/** The open windows of one application; never empty. */
export interface WindowGroup {
  application: string
  windows: DesktopWindow[]
}

/** Applications stand in the order in which their first windows come. */
export function groupWindows(windows: DesktopWindow[]): WindowGroup[] {
  const groups = new Map<string, DesktopWindow[]>()
  for (const window of windows) groups.set(window.application, [...(groups.get(window.application) ?? []), window])
  return Array.from(groups, ([application, members]) => ({ application, windows: members }))
}
