import type { SaveRecord } from '../../kernel/base/SaveRecord'
import { orvuDepsContainer } from '../../kernel/di/container'
import { IModelService } from '../../kernel/ids/IModelService'

/** The element as it is stored: a group has the records of its members in place of their ids. */
export function elementRecord(id: string): SaveRecord {
  const model = orvuDepsContainer.get(IModelService).getModelSync(id)
  if (!model) throw new Error(`The content of ${id} can't be read, so it isn't saved without it.`)
  const record = model.data.toSaveInfo()
  if (record._type !== 'Group') return record
  return { ...record, elements: ((record.elements ?? []) as string[]).map(elementRecord) }
}
