import type { BaseModel } from '../../model/BaseModel'
import type { ElementModel } from '../../model/ElementModel'
import type { SaveRecord } from '../base/SaveRecord'
import type { ServiceId } from '../di/container'

/**
 * The models by id. Most callers ask for elements; for a slide or the stage, name the type:
 * `getModelSync<SlideModel>(id, 'Slide')`.
 */
export interface IModelService {
  isModelExist(id: string): boolean
  getModel<Model extends BaseModel = ElementModel>(
    id: string,
    type?: string,
    initData?: SaveRecord,
  ): Promise<Model | undefined>
  /** Makes a missing model from its init data. Throws when its type is unknown. */
  getModelSync<Model extends BaseModel = ElementModel>(
    id: string,
    type?: string,
    initData?: SaveRecord,
  ): Model | undefined
  createModel(id: string, type: string, initData?: SaveRecord): Promise<void>
  createModelSync(id: string, type: string, initData?: SaveRecord): void
  /** False when the id has a model already or the data doesn't say its type. */
  createModelByData(id: string, data: SaveRecord | undefined): boolean
  recordModelId(modelId: string, data: SaveRecord): void
  /** Drops every model but the stage's. */
  clear(): void
  deleteModel(id: string): void
  /** From the id in the courseware file to the model's. Throws when there is none. */
  getModelIdBySaveInfoId(dataId: string, slideId?: string): string
  getSaveInfoIdByModelId(modelId: string): string
}
export const IModelService: ServiceId<IModelService> = Symbol('IModelService')
