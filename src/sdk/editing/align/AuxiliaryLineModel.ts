import { BaseModel, type ModelInit } from '../../model/BaseModel'
import { EFieldType, fieldType } from '../../model/fieldType'
import { ModelData, type FieldsOf } from '../../model/ModelData'
import type { AuxiliaryLine } from './auxiliaryLines'
import type { PointerPlace } from './rotationIndicatorChannel'

const { session } = EFieldType

class AuxiliaryLineState {
  @fieldType(session) static slideId: string | undefined
  @fieldType(session) static slotName: string
  @fieldType(session) static slotType: string
  /** Where the badge with the angle is first shown. */
  @fieldType(session) static mousePos: PointerPlace | undefined
  @fieldType(session) static rotationNumber: number | undefined
  @fieldType(session) static lineList: AuxiliaryLine[] | undefined
}

class AuxiliaryLineAttributes {
  @fieldType(session) static id: string
}

export class AuxiliaryLineData extends ModelData<
  FieldsOf<typeof AuxiliaryLineState> & FieldsOf<typeof AuxiliaryLineAttributes>
> {
  static StateField: object = AuxiliaryLineState
  static AttributeField: object = AuxiliaryLineAttributes
}

export class AuxiliaryLineModel extends BaseModel<AuxiliaryLineData> {
  constructor(init: ModelInit) {
    super({ ...init, dataConstructor: AuxiliaryLineData })
  }
}
