export enum ContextMenuCategory {
  element = 0,
  stage = 1,
}

/** How the entries of an element combine with the rest of the menu. */
export enum ContextMenuMergeStrategy {
  merge = 0,
  /** Only these entries show; none at all when there are none. */
  override = 10,
  importantFirst = 100,
}

/** How a configuration ranks that a view adds while the gesture bubbles. */
export enum ContextMenuPriority {
  normal = 'normal',
  important = 'important',
}

export interface ContextMenuItem {
  /** Unique in its menu. */
  key: string
  /** The text, or a localisation key such as "edit_menu:config_copy". */
  label: string
  /** Entries of the same value form a group; groups are sorted by it. */
  groupOrder: number
  shortcutKey?: string
  /** Given when the entry belongs to another menu than the element's. */
  category?: ContextMenuCategory
  shouldShow?: () => boolean
  shouldDisable?: boolean | (() => boolean)
  onClick?: () => void | Promise<void>
  subMenu?: ContextMenuItem[]
}

/** What an element offers. */
export interface ContextMenuConfiguration {
  mergeStrategy: ContextMenuMergeStrategy
  contextMenu: ContextMenuItem[]
}

/** A menu that a view inside an element brings along. */
export interface SpecialContextMenuConfiguration {
  displayId: string
  visibilityPriorityWhenBubble: ContextMenuPriority
  contextMenu: ContextMenuItem[]
}

/** The host's part: it listens for the gesture, asks the elements what they offer and draws the menu. */
export interface ContextMenuManager {
  /** Called while the "contextmenu" event still bubbles towards the manager's listener. */
  injectContextMenuConfigurationWhileBubbling(configuration: SpecialContextMenuConfiguration): void
}
