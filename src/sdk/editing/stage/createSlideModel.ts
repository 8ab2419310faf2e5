import type { SaveRecord } from '../../kernel/base/SaveRecord'
import type { IModelService } from '../../kernel/ids/IModelService'
import { uuid } from '../../kernel/utils/uuid'

/** Gives the ids of the new models. A record without a type gets none. */
export function createModels(models: IModelService, records: SaveRecord[] = [], fields: SaveRecord = {}): string[] {
  return records.flatMap((record) => {
    const id = uuid()
    return models.createModelByData(id, { ...record, ...fields }) ? id : []
  })
}

/** Makes a slide's model and those of all it holds. Afterwards the given record lists their ids. */
export function createSlideModel(models: IModelService, record: SaveRecord): string | undefined {
  const slideId = uuid()
  record.elements = createModels(models, record.elements, { slideId })
  record.extensions = createModels(models, record.extensions, { slideId })
  return models.createModelByData(slideId, { ...record }) ? slideId : undefined
}
