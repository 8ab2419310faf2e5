import type { SaveRecord } from '../../kernel/base/SaveRecord'
import { orvuDepsContainer } from '../../kernel/di/container'
import { IModelService } from '../../kernel/ids/IModelService'
import { uuid } from '../../kernel/utils/uuid'

/** No slide has this id, so nobody finds these models by that of their element. */
const NOWHERE = 'as opened'

/**
 * What the models make of a slide that nobody has edited. They complete what a record lacks, and that is no edit: only
 * what differs from this was changed by somebody.
 */
export function slideAsOpened(slide: SaveRecord): SaveRecord {
  const fields = throughModel({ ...slide, elements: [], extensions: [] })
  return { ...fields, elements: recordsOf(slide.elements), extensions: recordsOf(slide.extensions) }
}

const recordsOf = (records: SaveRecord[] = []) => records.map((record) => elementAsOpened(record))

function elementAsOpened(record: SaveRecord): SaveRecord {
  if (record._type !== 'Group') return throughModel(record)
  return { ...throughModel({ ...record, elements: [] }), elements: recordsOf(record.elements) }
}

function throughModel(record: SaveRecord): SaveRecord {
  const models = orvuDepsContainer.get(IModelService)
  const id = uuid()
  try {
    return models.getModelSync(id, record._type, { ...record, slideId: NOWHERE })!.data.toSaveInfo()
  } catch {
    // What no model can hold is saved as it was read, too.
    return record
  } finally {
    models.deleteModel(id)
  }
}
