/*
 * Keeps the extension's elements as a list of model ids, while their records wait in the init data
 * pool under those ids. Construction swaps nested records for ids, and saving goes the other way,
 * building a record for each id. The two static classes declare which fields exist and how each is
 * kept.
 */
import type { SaveRecord } from '../../kernel/base/SaveRecord'
import { orvuDepsContainer } from '../../kernel/di/container'
import { IInitDataService } from '../../kernel/ids/IInitDataService'
import { uuid } from '../../kernel/utils/uuid'
import { EFieldType, fieldType } from '../../model/fieldType'
import { ModelData, type FieldsOf } from '../../model/ModelData'
import { blackElementTypes } from '../../save-info/blackElementTypes'
import { elementRecord } from '../group/elementRecord'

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
    const put = (element: SaveRecord | string): string => {
      // A model that is made anew finds the ids of the first time.
      if (typeof element === 'string') return element
      // A group's members go through `put` as well, so a group of two plain elements fills three
      // pool entries, and its own entry lists two ids instead of two records.
      const elementId = uuid()
      const members = element._type === 'Group' ? { elements: (element.elements ?? []).map(put) } : undefined
      initDataPool.set(elementId, { ...element, ...members })
      return elementId
    }
    const elements = ((initData.elements ?? []) as (SaveRecord | string)[]).map(put)
    this.set('elements', elements, { UNSAFE_STATE_REVERSIBLE: false })
    // The extension's own entry now lists ids too. Without this, building from it again would give
    // each element a second id and a second entry.
    initDataPool.set(id, { ...initData, elements })
  }

  toSaveInfo(): SaveRecord {
    // Set after the spread, so that records replace the bare ids in the result.
    return { ...super.toSaveInfo(), elements: this.buildElements(this.getIn('elements')) }
  }

  buildElements(ids: readonly string[]): SaveRecord[] {
    // The order of the ids is kept; only records of the listed types drop out.
    return ids.map(elementRecord).filter(({ _type }) => !blackElementTypes.includes(_type!))
  }
}
