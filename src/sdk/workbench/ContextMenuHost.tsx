import { useEffect, useState, type CSSProperties } from 'react'
import type { ContextMenuItem, SpecialContextMenuConfiguration } from '../editing/context-menu/ContextMenu'
import { editMenuItems } from '../editing/context-menu/editMenuItems'
import { recordStep } from '../editing/history/recordStep'
import { useService } from '../kernel/di/useService'
import { ICommandService } from '../kernel/ids/ICommandService'
import { IContextMenuService } from '../kernel/ids/IContextMenuService'
import { II18ner } from '../kernel/ids/II18ner'
import { ISelectionService } from '../kernel/ids/ISelectionService'
import type { Point } from '../model/PositionInfo'
import { contextMenuItems, inGroups } from './contextMenuItems'
import { editMenuTexts } from './editMenuTexts'

interface OpenMenu extends Point {
  groups: ContextMenuItem[][]
}

/** The menu of the right mouse button, made of what the selected elements and their views offer. */
export function ContextMenuHost({ stage }: { stage: HTMLElement }) {
  const menus = useService(IContextMenuService)
  const commands = useService(ICommandService)
  const selection = useService(ISelectionService)
  const texts = useService(II18ner)
  const [menu, setMenu] = useState<OpenMenu>()

  useEffect(() => {
    texts.addResources(editMenuTexts)
    let views: SpecialContextMenuConfiguration[] = []
    menus.registerCurrentActiveMenuManager({
      injectContextMenuConfigurationWhileBubbling: (configuration) => void views.push(configuration),
    })
    const open = (event: MouseEvent) => {
      event.preventDefault()
      const elements = selection.getSelectedElements()
      const elemIds = elements.map(({ id }) => id)
      const run = (name: string) => () => void commands.executeCommand(name, { elemIds })
      const runAsStep = (name: string) => () => recordStep(run(name))
      const hasElements = () => elemIds.length > 0
      const common: ContextMenuItem[] = [
        { ...editMenuItems.copy, key: 'copy', groupOrder: 10, shouldShow: hasElements, onClick: run('copyElements') },
        { ...editMenuItems.cut, key: 'cut', groupOrder: 10, shouldShow: hasElements, onClick: run('cutElements') },
        { ...editMenuItems.paste, key: 'paste', groupOrder: 10, onClick: run('pasteElements') },
        {
          ...editMenuItems.delete,
          key: 'delete',
          groupOrder: 20,
          shouldShow: hasElements,
          onClick: run('deleteElements'),
        },
        {
          ...editMenuItems.addMask,
          key: 'addMask',
          groupOrder: 30,
          shouldShow: () => hasElements() && elements.every(({ ctrlElement }) => ctrlElement.canAddMask()),
          onClick: runAsStep('addMask'),
        },
        {
          ...editMenuItems.removeMask,
          key: 'removeMask',
          groupOrder: 30,
          shouldShow: () => hasElements() && elements.every(({ ctrlElement }) => ctrlElement.canRemoveMask()),
          onClick: runAsStep('removeMask'),
        },
      ]
      const offered = elements.flatMap(({ ctrlElement }) => ctrlElement.getContextMenuConfiguration() ?? [])
      setMenu({ x: event.clientX, y: event.clientY, groups: contextMenuItems({ common, elements: offered, views }) })
      views = []
    }
    const close = () => setMenu(undefined)
    stage.addEventListener('contextmenu', open)
    window.addEventListener('click', close)
    return () => {
      menus.unregisterCurrentActiveMenuManager()
      stage.removeEventListener('contextmenu', open)
      window.removeEventListener('click', close)
    }
  }, [stage, menus, commands, selection, texts])

  if (!menu) return null
  return <Menu groups={menu.groups} style={{ left: menu.x, top: menu.y }} />
}

function Menu({ groups, style }: { groups: ContextMenuItem[][]; style?: CSSProperties }) {
  return (
    // The focus stays with what is being edited.
    <div className="workbench-menu" role="menu" style={style} onMouseDown={(event) => event.preventDefault()}>
      {groups.map((items) => (
        <div key={items[0].groupOrder} role="group">
          {items.map((item) => (
            <MenuItem key={item.key} item={item} />
          ))}
        </div>
      ))}
    </div>
  )
}

function MenuItem({ item }: { item: ContextMenuItem }) {
  const { label, shortcutKey, shouldDisable, onClick, subMenu } = item
  const texts = useService(II18ner)
  return (
    <div className="workbench-menu-item">
      <button
        type="button"
        role="menuitem"
        disabled={typeof shouldDisable === 'function' ? shouldDisable() : shouldDisable}
        onClick={() => void onClick?.()}
      >
        {label.includes(':') ? texts.formatMessage(label) : label}
        <kbd>{subMenu ? '›' : shortcutKey}</kbd>
      </button>
      {subMenu && <Menu groups={inGroups(subMenu)} />}
    </div>
  )
}
