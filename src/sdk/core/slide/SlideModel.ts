import { BaseModel, type ModelInit } from '../../model/BaseModel'
import { CtrlSlide } from './CtrlSlide'
import { SlideData } from './SlideData'

export class SlideModel extends BaseModel<SlideData> {
  ctrlSlide: CtrlSlide

  constructor(init: ModelInit) {
    super({ ...init, dataConstructor: SlideData })
    this.ctrlSlide = new CtrlSlide(this.data)
  }
}
