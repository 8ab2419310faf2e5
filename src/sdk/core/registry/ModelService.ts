/*
 * Makes models on demand and pools them by id, so that an id leads to one instance. A request
 * first looks in the pool, then settles the type and the init data, gets the descriptor from the
 * component service and has `build` construct the model. Building also records the stored id,
 * which later leads back to the model. The asynchronous and the synchronous path differ in how
 * they treat missing data and errors.
 */
import type { SaveRecord } from '../../kernel/base/SaveRecord'
import { inject, injectable, orvuDepsContainer } from '../../kernel/di/container'
import type { ComponentDescriptor } from '../../kernel/ids/ComponentDescriptor'
import { IComponentService } from '../../kernel/ids/IComponentService'
import { IInitDataService } from '../../kernel/ids/IInitDataService'
import { ILogService } from '../../kernel/ids/ILogService'
import { IModelIdService } from '../../kernel/ids/IModelIdService'
import type { IModelService } from '../../kernel/ids/IModelService'
import type { BaseModel } from '../../model/BaseModel'
import type { ElementModel } from '../../model/ElementModel'
import { ModelIdUtil } from './ModelIdUtil'

@injectable()
export class ModelService implements IModelService {
  private modelPool = new Map<string, BaseModel>()

  constructor(
    @inject(IComponentService) private componentService: IComponentService,
    @inject(IInitDataService) private initDataService: IInitDataService,
    @inject(IModelIdService) private modelIdService: IModelIdService,
  ) {}

  isModelExist(id: string) {
    return this.modelPool.has(id)
  }

  async getModel<Model extends BaseModel = ElementModel>(id: string, type?: string, initData?: SaveRecord) {
    if (!this.isModelExist(id)) {
      // An empty object counts as no data here, so `{}` still leads to the record in the init data
      // service.
      const hasFields = initData && Object.keys(initData).length > 0
      const data = (hasFields ? initData : this.initDataService.get(id)) ?? {}
      const knownType = type ?? data._type
      // Without any type nothing is made, and the caller gets undefined instead of an error.
      if (knownType) await this.createModel(id, knownType, data)
    }
    return this.pooled<Model>(id)
  }

  getModelSync<Model extends BaseModel = ElementModel>(id: string, type?: string, initData?: SaveRecord) {
    if (!this.isModelExist(id)) {
      // Data that is passed in hides the stored record: if it has no `_type` and no type was
      // given, this throws even when the stored record has one.
      const knownType = type ?? (initData ?? this.initDataService.get(id))?._type
      if (!knownType) throw new Error(`model ${id} not found, 且type参数未传入, 无法创建`)
      this.createModelSync(id, knownType, initData)
    }
    return this.pooled<Model>(id)
  }

  async createModel(id: string, type: string, initData?: SaveRecord) {
    const data = initData ?? this.initDataService.get(id) ?? {}
    const descriptor = await this.componentService.getComponent(type)
    // Another request for the same model may have been served meanwhile.
    if (!this.isModelExist(id)) this.build(id, descriptor, data)
  }

  createModelSync(id: string, type: string, initData?: SaveRecord) {
    const data = initData ?? this.initDataService.get(id)
    // Thrown outside of the try block, so missing data reaches the caller, while a failing
    // constructor is merely logged and leaves the pool without the model.
    if (!data) throw new Error('没有数据, initData为空')
    try {
      const descriptor = this.componentService.getComponentSync(type) ?? this.componentService.getDefaultComponent()
      if (!descriptor) throw new Error(`Neither the component "${type}" nor the default one is registered.`)
      this.build(id, descriptor, data)
    } catch (error) {
      // One broken element must not keep the rest of the slide from showing.
      orvuDepsContainer.get(ILogService).error(`The model ${id} of type "${type}" could not be made.`, error)
    }
  }

  /**
   * True means that making the model was attempted. A constructor error is logged in
   * `createModelSync`, so the pool may still lack the id.
   */
  createModelByData(id: string, data: SaveRecord | undefined) {
    if (this.isModelExist(id) || !data?._type) return false
    this.createModelSync(id, data._type, data)
    return true
  }

  recordModelId(modelId: string, data: SaveRecord) {
    this.modelIdService.set({ dataId: data.id, slideId: data.slideId }, modelId)
  }

  clear() {
    const stageId = ModelIdUtil.getStageId()
    const stage = this.modelPool.get(stageId)
    this.modelPool.clear()
    // Stored ids are all forgotten, that of the stage included; just its model is put back below.
    this.modelIdService.clear()
    if (stage) this.modelPool.set(stageId, stage)
  }

  deleteModel(id: string) {
    this.modelPool.delete(id)
  }

  getModelIdBySaveInfoId(dataId: string, slideId?: string) {
    const modelId = this.modelIdService.get({ dataId, slideId })
    if (!modelId) throw new Error(`get model id fail, save info id: ${dataId}`)
    return modelId
  }

  getSaveInfoIdByModelId(modelId: string): string {
    // This may make the model on the way, and throws by itself when no type can be found.
    // Undefined remains for a model whose construction failed.
    const model = this.getModelSync(modelId)
    if (!model) throw new Error(`model ${modelId} not exist`)
    return model.data.get('id')
  }

  private pooled<Model extends BaseModel>(id: string) {
    // The pool holds models of all types; which one an id has is the caller's knowledge.
    return this.modelPool.get(id) as Model | undefined
  }

  private build(id: string, descriptor: ComponentDescriptor, data: SaveRecord) {
    // The constructor runs before the pool is changed, so when it throws, neither the model nor
    // its stored id is recorded.
    this.modelPool.set(id, new descriptor.model({ initData: data, id }))
    this.recordModelId(id, data)
  }
}
