import { TableLineType, TableSkinKey } from '../../elements/table/records/tableRecords'
import { tableSkins } from '../../elements/table/records/tableSkins'
import { host } from '../host'
import { actions, color, list, number } from './formatControls'
import type { FormatPanel } from './FormatPanel'
import { skinLabel } from './skinLabel'

const tableSkinNames: Record<TableSkinKey, string> = {
  None: '无',
  Gray: '灰色',
  Blue: '蓝色',
  Red: '红色',
  Yellow: '黄色',
  Dark: '深色',
}

export const tablePanel: FormatPanel = {
  key: 'TablePropertyPanel',
  name: '表格',
  isFor: ({ type }) => type === 'Table',
  controls: {
    样式: list(
      'skinKey',
      Object.values(TableSkinKey).map((value) => {
        const { headerFill, rowSkins } = tableSkins[value]
        return { value, label: skinLabel(tableSkinNames[value], headerFill?.color, rowSkins[0].fill?.color) }
      }),
    ),
    单元格颜色: color('fill', { canBeClear: true }),
    边框: list('borderStyle', [
      { value: TableLineType.None, label: '无' },
      { value: TableLineType.Solid, label: '实线' },
      { value: TableLineType.Dotted, label: '短虚线' },
      { value: TableLineType.Dashed, label: '虚线' },
    ]),
    边框颜色: color('stroke'),
    边框粗细: number('strokeWidth', { min: 1, max: 20 }),
    适应文字: actions([
      { name: '行高', run: () => host().editor.element.Table.adjustRowHeight() },
      { name: '列宽', run: () => host().editor.element.Table.adjustColumnWidth() },
    ]),
  },
}
