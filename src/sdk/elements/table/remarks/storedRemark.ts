import { serviceAccessor } from '../../../kernel/di/serviceAccessor'
import { uuid } from '../../../kernel/utils/uuid'
import type { RemarkRecord } from '../../remark/remarkRecords'
import type { TableCell } from '../records/tableRecords'

/** The note card of a cell as it is now. */
export function storedRemark({ remark, remarkModelId }: TableCell): RemarkRecord | undefined {
  if (!remarkModelId || !serviceAccessor.modelService.isModelExist(remarkModelId)) return remark
  return serviceAccessor.modelService.getModelSync(remarkModelId)!.data.toSaveInfo() as RemarkRecord
}

/** For a copy of the cell, whose card is one of its own. */
export function copiedRemark(cell: TableCell): RemarkRecord | undefined {
  const remark = storedRemark(cell)
  return remark && { ...remark, id: uuid() }
}
