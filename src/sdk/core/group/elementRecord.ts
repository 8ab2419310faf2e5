import { omit } from 'lodash-es'
import type { SaveRecord } from '../../kernel/base/SaveRecord'
import { orvuDepsContainer } from '../../kernel/di/container'
import { IInitDataService } from '../../kernel/ids/IInitDataService'
import { ILogService } from '../../kernel/ids/ILogService'
import { IModelService } from '../../kernel/ids/IModelService'

/**
 * The element as it is stored: a group has the records of its members in place of their ids. One that no model can hold
 * stays as it was read.
 */
export function elementRecord(id: string): SaveRecord {
  const record = recordOfModel(id) ?? recordAsRead(id)
  if (!record) throw new Error(`The content of ${id} can't be read, so it isn't saved without it.`)
  if (record._type !== 'Group') return record
  return { ...record, elements: ((record.elements ?? []) as string[]).map(elementRecord) }
}

function recordAsRead(id: string): SaveRecord | undefined {
  const data = orvuDepsContainer.get(IInitDataService).get(id)
  return data && omit(data, 'slideId')
}

function recordOfModel(id: string): SaveRecord | undefined {
  try {
    return orvuDepsContainer.get(IModelService).getModelSync(id)?.data.toSaveInfo()
  } catch (error) {
    orvuDepsContainer.get(ILogService).error(`The element ${id} is saved as it was opened.`, error)
    return undefined
  }
}
