import { orvuDepsContainer } from '../../kernel/di/container'
import { IInitDataService } from '../../kernel/ids/IInitDataService'
import { IModelService } from '../../kernel/ids/IModelService'
import { uuid } from '../../kernel/utils/uuid'
import { EFieldType, fieldType } from '../../model/fieldType'
import { ModelData, type FieldsOf } from '../../model/ModelData'
import type { SaveRecord } from '../../model/SaveRecord'
import { blackElementTypes } from '../registry/blackElementTypes'

class ExtensionState {
  /** Model ids in drawing order. */
  @fieldType(EFieldType.saveInfo) static elements: string[] = []
}

class ExtensionAttributes {
  @fieldType(EFieldType.session) static id: string
  @fieldType(EFieldType.saveInfo) static _type: string
  /** What no parser could read; written back as it was. */
  @fieldType(EFieldType.saveInfo) static _unknownElements: SaveRecord[] | undefined
  @fieldType(EFieldType.saveInfo) static _unknownFields: SaveRecord | undefined
}

export class StageElementsExtensionData extends ModelData<
  FieldsOf<typeof ExtensionState> & FieldsOf<typeof ExtensionAttributes>
> {
  static StateField: object = ExtensionState
  static AttributeField: object = ExtensionAttributes

  constructor(initData: SaveRecord, id: string) {
    super(initData, id)
    this.buildStageElementInitData(initData, id)
  }

  /** Puts the stored elements aside; their models are made when a slide draws them first. */
  private buildStageElementInitData(initData: SaveRecord, id: string) {
    const initDataPool = orvuDepsContainer.get(IInitDataService)
    const elements = ((initData.elements ?? []) as (SaveRecord | string)[]).map((element) => {
      // A model that is made anew finds the ids of the first time.
      if (typeof element === 'string') return element
      const elementId = uuid()
      initDataPool.set(elementId, { ...element })
      return elementId
    })
    this.set('elements', elements, { UNSAFE_STATE_REVERSIBLE: false })
    initDataPool.set(id, { ...initData, elements })
  }

  toSaveInfo(): SaveRecord {
    return { ...super.toSaveInfo(), elements: this.buildElements(this.getIn('elements')) }
  }

  buildElements(ids: readonly string[]): SaveRecord[] {
    const models = orvuDepsContainer.get(IModelService)
    return ids
      .map((id) => models.getModelSync(id)!.data)
      .filter((data) => !blackElementTypes.includes(data.get('_type')))
      .map((data) => data.toSaveInfo())
  }
}
