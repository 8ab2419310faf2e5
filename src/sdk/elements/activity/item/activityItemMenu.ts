import {
  ContextMenuCategory,
  ContextMenuMergeStrategy,
  type ContextMenuConfiguration,
  type ContextMenuItem,
} from '../../../editing/context-menu/ContextMenu'
import { recordStep } from '../../../editing/history/recordStep'
import { commandOrCtrlKey, serviceAccessor } from '../../../kernel/di/serviceAccessor'
import type { ElementModel } from '../../../model/ElementModel'
import type { ActivityFormulaType } from '../kinds/activityKinds'
import { chooseItemPicture } from './chooseItemPicture'
import type { ActivityItemController } from './ActivityItemController'
import type { ActivityItemModel } from './ActivityItemModel'

const { override, importantFirst } = ContextMenuMergeStrategy

const isItem = (element: ElementModel): element is ActivityItemModel => element.data.get('_type') === 'ActivityItem'

/** The menu depends on everything that is selected. Where no rule applies, the item adds nothing to the common menu. */
export function activityItemMenu(item: ActivityItemController): ContextMenuConfiguration | undefined {
  const activityType = item.findActivityType()
  if (!activityType) return undefined
  if (activityType === 'Choice' || activityType === 'Judge') return { mergeStrategy: override, contextMenu: [] }

  const selected = serviceAccessor.selectionService.getSelectedElements()
  const items = selected.filter(isItem)
  if (selected.length === 0) return { mergeStrategy: override, contextMenu: [pasteEntry()] }
  if (items.length === selected.length) return { mergeStrategy: override, contextMenu: itemEntries(items) }
  if (selected.length === 1) return undefined
  const others = selected.filter((element) => !isItem(element))
  return { mergeStrategy: importantFirst, contextMenu: [pasteEntry(), ...lockEntries(others)] }
}

function itemEntries(items: ActivityItemModel[]): ContextMenuItem[] {
  const [{ data }, ...others] = items
  const activityType = data.get('activityType')
  const hasGapText = activityType === 'GapFilling' && items.some((item) => item.data.get('resourceId') === 'Container')
  const single = others.length === 0 ? items[0] : undefined
  return [
    ...(single ? linkEntries(single, activityType !== 'GroupCompetition') : []),
    ...(hasGapText
      ? []
      : [{ key: 'add-picture', label: '本地图片', groupOrder: 300, onClick: () => chooseItemPicture(items) }]),
    ...(single ? formulaEntries(single, 'MathFormula', !hasGapText) : []),
    ...(single ? formulaEntries(single, 'ChemicalFormula', !hasGapText) : []),
  ]
}

function linkEntries(item: ActivityItemModel, canAdd: boolean): ContextMenuItem[] {
  const { commandService, hyperlinkService } = serviceAccessor
  const hasLink = hyperlinkService.containHyperlink([item])
  const edit: ContextMenuItem = {
    key: 'add-node-hyperlink',
    label: hasLink ? '编辑超链接' : '添加超链接',
    groupOrder: 200,
    onClick: () => void commandService.executeCommand('showHyperlinkModal', item.id),
  }
  const remove: ContextMenuItem = {
    key: 'remove-node-hyperlink',
    label: '取消超链接',
    groupOrder: 200,
    onClick: () => void commandService.executeCommand('deleteHyperlink'),
  }
  return [...(canAdd ? [edit] : []), ...(hasLink ? [remove] : [])]
}

const formulaTexts = {
  MathFormula: { key: 'formula', name: '公式' },
  ChemicalFormula: { key: 'chemistry-formula', name: '化学方程式' },
}

function formulaEntries(
  { ctrlElement }: ActivityItemModel,
  type: ActivityFormulaType,
  canAdd: boolean,
): ContextMenuItem[] {
  const { key, name } = formulaTexts[type]
  const open = () => (type === 'MathFormula' ? ctrlElement.openFormula() : ctrlElement.openChemicalFormula())
  if (ctrlElement.getFormula()?._type !== type)
    return canAdd ? [{ key: `add-${key}`, label: `插入${name}`, groupOrder: 400, onClick: open }] : []
  return [
    {
      key: `delete-${key}`,
      label: `删除${name}`,
      groupOrder: 400,
      onClick: () => recordStep(() => ctrlElement.deleteFormula()),
    },
    { key: `edit-${key}`, label: `编辑${name}`, groupOrder: 400, onClick: open },
  ]
}

function pasteEntry(): ContextMenuItem {
  return {
    key: 'activity-paste',
    label: '粘贴',
    shortcutKey: `${commandOrCtrlKey}+V`,
    groupOrder: 400,
    category: ContextMenuCategory.stage,
    onClick: () => void serviceAccessor.commandService.executeCommand('pasteElements'),
  }
}

function lockEntries(elements: ElementModel[]): ContextMenuItem[] {
  const elemIds = elements.map(({ id }) => id)
  const locks = elements.map(({ ctrlElement }) => ctrlElement.getIsLocked())
  const entry = (key: string, label: string, isLocked: boolean): ContextMenuItem => ({
    key,
    label,
    groupOrder: 500,
    shouldShow: () => locks.includes(!isLocked),
    onClick: () => void serviceAccessor.commandService.executeCommand('setLock', { elemIds, isLocked }),
  })
  return [entry('lock', '锁定', true), entry('unlock', '解除锁定', false)]
}
