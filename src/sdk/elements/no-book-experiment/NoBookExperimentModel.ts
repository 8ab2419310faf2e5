import type { ModelInit } from '../../model/BaseModel'
import { ElementModel } from '../../model/ElementModel'
import { EFieldType, fieldType } from '../../model/fieldType'
import type { FieldsOf } from '../../model/ModelData'
import { WebElementData, withLayoutSize } from '../web-card/WebElementData'

const { saveInfo } = EFieldType

/** Of a new card. */
export const NEW_CARD_SIDE = 200

class NoBookExperimentState {
  /** Kept for other programs. */
  @fieldType(saveInfo) static displayUrl: string | undefined
  @fieldType(saveInfo) static title: string
  /** The experiment's page, also while playing. */
  @fieldType(saveInfo) static editUrl: string
  /** Address of the picture. */
  @fieldType(saveInfo) static thumb: string | undefined
}

class NoBookExperimentData extends WebElementData<FieldsOf<typeof NoBookExperimentState>> {
  static StateField: object = NoBookExperimentState
}

export class NoBookExperimentModel extends ElementModel<NoBookExperimentData> {
  constructor({ id, initData }: ModelInit) {
    super({ id, initData: withLayoutSize(initData, NEW_CARD_SIDE), dataConstructor: NoBookExperimentData })
  }
}
