import {
  ContextMenuMergeStrategy,
  type ContextMenuConfiguration,
  type ContextMenuItem,
} from '../../editing/context-menu/ContextMenu'
import { editMenuItems } from '../../editing/context-menu/editMenuItems'
import { serviceAccessor } from '../../kernel/di/serviceAccessor'
import { tableCommands } from './tableCommands'
import type { TableController } from './TableController'

const run = (command: string, parameters?: object) => () =>
  void serviceAccessor.commandService.executeCommand(command, parameters)

/** In place of the menu of elements, while cells are chosen. */
export function tableContextMenu(table: TableController, id: string): ContextMenuConfiguration | undefined {
  const chosen = table.getActiveCells().length
  if (chosen === 0) return undefined
  const contextMenu: ContextMenuItem[] = [
    { ...editMenuItems.copy, key: 'cell-copy', groupOrder: 500, onClick: run('copyElements') },
    { ...editMenuItems.cut, key: 'cell-cut', groupOrder: 500, onClick: run('cutElements') },
    { ...editMenuItems.paste, key: 'cell-paste', groupOrder: 500, onClick: run('pasteElements') },
    {
      key: 'cell-delete',
      label: editMenuItems.delete.label,
      groupOrder: 500,
      subMenu: [
        { key: 'delete-row', label: '删除行', groupOrder: 550, onClick: tableCommands.deleteRowCommand },
        { key: 'delete-column', label: '删除列', groupOrder: 550, onClick: tableCommands.deleteColumnCommand },
        {
          key: 'delete-whole-table',
          label: '删除表格',
          groupOrder: 560,
          onClick: run('deleteElements', { elemIds: [id] }),
        },
      ],
    },
    {
      key: 'cell-insert',
      label: '插入',
      groupOrder: 600,
      subMenu: [
        {
          key: 'insert-upon',
          label: '在上方插入行',
          groupOrder: 620,
          onClick: () => tableCommands.insertRowCommand('upon'),
        },
        {
          key: 'insert-below',
          label: '在下方插入行',
          groupOrder: 620,
          onClick: () => tableCommands.insertRowCommand('below'),
        },
        {
          key: 'insert-left',
          label: '在左侧插入列',
          groupOrder: 620,
          onClick: () => tableCommands.insertColumnCommand('left'),
        },
        {
          key: 'insert-right',
          label: '在右侧插入列',
          groupOrder: 620,
          onClick: () => tableCommands.insertColumnCommand('right'),
        },
      ],
    },
    {
      key: 'cell-add',
      label: '添加',
      groupOrder: 700,
      shouldShow: () => chosen === 1,
      subMenu: [
        {
          key: 'add-cell-remark',
          label: '备注',
          groupOrder: 720,
          shouldDisable: () => !table.canAddRemark(),
          onClick: tableCommands.addRemarkCommand,
        },
        {
          key: 'add-cell-mask',
          label: '遮罩',
          groupOrder: 720,
          shouldDisable: () => !table.canAddCellMask(),
          onClick: tableCommands.addCellsMaskCommand,
        },
      ],
    },
    {
      key: 'cell-merge',
      label: '合并单元格',
      groupOrder: 800,
      shouldDisable: () => !table.canMergeCells(),
      onClick: tableCommands.mergeCellsCommand,
    },
    {
      key: 'cell-cancel-merge',
      label: '取消合并单元格',
      groupOrder: 800,
      shouldDisable: () => !table.canSplitCell(),
      onClick: tableCommands.splitCellCommand,
    },
    {
      key: 'remove-cell-remark',
      label: '删除备注',
      groupOrder: 850,
      shouldShow: () => table.canRemoveRemark(),
      onClick: tableCommands.removeRemarkCommand,
    },
    {
      key: 'add-cells-mask',
      label: '添加遮罩',
      groupOrder: 850,
      shouldShow: () => chosen > 1 && table.canAddCellMask(),
      onClick: tableCommands.addCellsMaskCommand,
    },
    {
      key: 'remove-cell-mask',
      label: '取消遮罩',
      groupOrder: 850,
      shouldShow: () => table.canRemoveCellMask(),
      onClick: () => tableCommands.historyRecord(() => table.removeCellMask()),
    },
  ]
  return { mergeStrategy: ContextMenuMergeStrategy.override, contextMenu }
}
