import { sum } from 'lodash-es'
import type { Point } from '../../../kernel/base/PositionInfo'
import { serviceAccessor } from '../../../kernel/di/serviceAccessor'
import { uuid } from '../../../kernel/utils/uuid'
import { createRemark } from '../../remark/createRemark'
import type { RemarkModel } from '../../remark/RemarkModel'
import { createRemarkSaveInfo, remarkDefaultData, type RemarkRecord } from '../../remark/remarkRecords'
import { heightOf, widthOf, type TableCell, type TableRow } from '../records/tableRecords'
import type { TableData } from '../TableModel'

/** The note cards of a table's cells, which stand below their cells on the slide of the table. */
export class TableRemarks {
  constructor(
    private readonly data: TableData,
    private readonly slideId: string,
    /** Takes a card out of its cell. */
    private readonly forget: (remarkModelId: string) => void,
  ) {}

  /** Of a cell with a remark. */
  cardOf({ remark, remarkModelId }: TableCell): RemarkModel {
    return this.presentCard(remarkModelId!) ?? this.makeCard(remarkModelId!, remark!, false)
  }

  /** What a cell holds of a new card with these texts. */
  readonly add = (title?: string, content?: string): Required<Pick<TableCell, 'remark' | 'remarkModelId'>> => {
    const remark = createRemarkSaveInfo(remarkDefaultData(title, content))
    const remarkModelId = uuid()
    this.makeCard(remarkModelId, remark, true)
    return { remark, remarkModelId }
  }

  private presentCard(id: string): RemarkModel | undefined {
    const { modelService } = serviceAccessor
    return modelService.isModelExist(id) ? modelService.getModelSync<RemarkModel>(id) : undefined
  }

  private makeCard(id: string, remark: RemarkRecord, isNew: boolean): RemarkModel {
    return createRemark(id, remark, this.slideId, {
      isNew,
      getPlace: () => this.placeOf(id),
      onDeleted: () => this.forget(id),
    })
  }

  /** The lower left corner of the cell. */
  private placeOf(id: string): Point {
    const { x, y, width, height, rows, columnWidths } = this.data.stateData
    const row = rows.findIndex(({ cells }) => cells.some(({ remarkModelId }) => remarkModelId === id))
    const column = rows[row].cells.findIndex(({ remarkModelId }) => remarkModelId === id)
    const left = sum(columnWidths.slice(0, column))
    const bottom = heightOf({ rows: rows.slice(0, row + rows[row].cells[column].rowSpan) })
    // While playing, a table may be drawn larger or smaller than its cells.
    return { x: x + (left * width) / widthOf({ columnWidths }), y: y + (bottom * height) / heightOf({ rows }) }
  }

  /** Takes the cards off the slide that cells had before and that none has now. */
  hideLost(before: readonly TableRow[]) {
    const kept = new Set(idsIn(this.data.getIn('rows')))
    this.hide(idsIn(before).filter((id) => !kept.has(id)))
  }

  hideAll() {
    this.hide(idsIn(this.data.getIn('rows')))
  }

  private hide(ids: string[]) {
    for (const id of ids) this.presentCard(id)?.ctrlElement.hide()
  }

  /** Newer rows of the same table go on with the cards that are there. */
  tryUpdateRemarksWhenDataSync(rows: readonly TableRow[]) {
    const present = this.data.getIn('rows').flatMap(({ cells }) => cells)
    for (const cell of rows.flatMap(({ cells }) => cells)) {
      const old = cell.remark && present.find(({ remark }) => remark?.id === cell.remark!.id)
      if (!old) continue
      cell.remarkModelId = old.remarkModelId
      this.presentCard(old.remarkModelId!)?.ctrlElement.updateInitData(cell.remark!)
    }
  }
}

const idsIn = (rows: readonly TableRow[]) =>
  rows.flatMap(({ cells }) => cells.flatMap(({ remarkModelId }) => remarkModelId ?? []))
