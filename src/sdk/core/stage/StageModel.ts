import { BaseModel, type ModelInit } from '../../model/BaseModel'
import { CtrlStage } from './CtrlStage'
import { StageData } from './StageData'

/** The root of the page. There is one, with the id "stage". */
export class StageModel extends BaseModel<StageData> {
  ctrlStage: CtrlStage

  constructor(init: ModelInit) {
    super({ ...init, dataConstructor: StageData })
    this.ctrlStage = new CtrlStage(this.data)
  }
}
