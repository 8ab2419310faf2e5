import type { IModelService } from '../../kernel/ids/IModelService'
import type { BaseModel } from '../../model/BaseModel'
import type { CtrlElement } from '../../model/CtrlElement'

type ChangedModel = BaseModel & { ctrlElement?: CtrlElement }

/** A step may name models that are gone for good, and the pool throws for those. The rest of the step still counts. */
export function findModel(modelService: IModelService, id: string): ChangedModel | undefined {
  try {
    return modelService.getModelSync<ChangedModel>(id)
  } catch {
    return undefined
  }
}
