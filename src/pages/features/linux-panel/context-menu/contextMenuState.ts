/*
 * Turns an application's desktop actions and its open windows into the lists of a context menu,
 * and works out the menu's size and place. A caller builds the state with the help of
 * menuActionsOf; groupMenuItems then makes the entries and placeMenu the rectangle. placeMenu
 * trusts the count it is given, so the count has to match the entries drawn.
 */
import type { DesktopAction } from '@shared/channels/linuxPanel'
import type { Size, WindowPosition } from '@shared/window-geometry'
import { screenGap } from '../panelWindows'

export interface MenuAction {
  actionExec: string
  actionName: string
  iconPath: string
  actionUid: string
  category: string
  terminal: boolean
  /** The application that the action belongs to. */
  desktopFile: string
}

/** What a context menu is shown with. */
export interface ContextMenuState {
  position: { x: number; y?: number }
  actions: MenuAction[]
  /** The windows that its last entry closes. */
  windowIds: string[]
}

export type MenuItem = MenuAction | { actionUid: typeof closeItemId; actionName: string }

export const closeItemId = 'exit_0'

export function menuActionsOf(
  actions: DesktopAction[],
  application: Pick<MenuAction, 'iconPath' | 'desktopFile'>,
): MenuAction[] {
  return actions.map(({ exec, actionName, actionUid, terminal }) => {
    return { ...application, actionExec: exec, actionName, actionUid, terminal, category: 'desktopAction' }
  })
}

/** One list for each category; closing the windows comes last. */
export function groupMenuItems({ actions, windowIds }: ContextMenuState): MenuItem[][] {
  // A Map keeps the order of first insertion, so categories follow their first actions.
  const groups = new Map<string, MenuItem[]>()
  for (const action of actions) groups.set(action.category, [...(groups.get(action.category) ?? []), action])
  const closing = { actionUid: closeItemId, actionName: windowIds.length > 1 ? '关闭所有窗口' : '关闭窗口' } as const
  return windowIds.length > 0 ? [...groups.values(), [closing]] : [...groups.values()]
}

/**
 * Three entries give a height of 36 * 3 + 8 = 116. A y of 0 counts as missing, and the menu then
 * stands on the gap above the bottom edge.
 */
export function placeMenu({ position }: ContextMenuState, itemCount: number): Size & { position: WindowPosition } {
  const { x, y } = position
  return {
    width: 180,
    height: 36 * itemCount + 8,
    position: { left: Math.max(screenGap, x), ...(y ? { top: y } : { bottom: screenGap }) },
  }
}
