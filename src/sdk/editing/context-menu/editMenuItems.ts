import { commandOrCtrlKey } from '../../kernel/utils/commandOrCtrlKey'
import type { ContextMenuItem } from './ContextMenu'

type EditMenuItem = Pick<ContextMenuItem, 'label' | 'shortcutKey'>

/** What the common entries look like. Whoever offers one adds key, place in the menu and action. */
export const editMenuItems = {
  copy: { label: 'edit_menu:config_copy', shortcutKey: `${commandOrCtrlKey}+C` },
  cut: { label: 'edit_menu:config_cut', shortcutKey: `${commandOrCtrlKey}+X` },
  paste: { label: 'edit_menu:config_paste', shortcutKey: `${commandOrCtrlKey}+V` },
  delete: { label: 'edit_menu:config_delete', shortcutKey: 'Delete' },
  addHyperlink: { label: 'edit_menu:addHyperlink', shortcutKey: `${commandOrCtrlKey}+K` },
  editHyperlink: { label: 'edit_menu:editHyperlink', shortcutKey: `${commandOrCtrlKey}+K` },
  removeHyperlink: { label: 'edit_menu:removeHyperlink' },
  addMask: { label: 'edit_menu:config_add_mask' },
  removeMask: { label: 'edit_menu:config_remove_mask' },
} satisfies Record<string, EditMenuItem>
