/*
 * Ties the extension's data, controller and save-info parser together under one component type.
 * The model builds its data from the class it passes to the base model and lets the controller
 * work on that same object.
 */
import type { ComponentDescriptor } from '../../kernel/ids/ComponentDescriptor'
import { BaseModel, type ModelInit } from '../../model/BaseModel'
import { CtrlStageElementsExtension } from './CtrlStageElementsExtension'
import { StageElementsExtensionData } from './StageElementsExtensionData'
import { StageElementsExtensionSaveInfoParser } from './StageElementsExtensionSaveInfoParser'

/** Holds the elements that show on every slide. Slides draw them; it draws nothing itself. */
export class StageElementsExtensionModel extends BaseModel<StageElementsExtensionData> {
  ctrlElement: CtrlStageElementsExtension

  constructor(init: ModelInit) {
    super({ ...init, dataConstructor: StageElementsExtensionData })
    // Has to follow `super`, which provides `this.data`.
    this.ctrlElement = new CtrlStageElementsExtension(this.data)
  }
}

export const StageElementsExtensionComponent: ComponentDescriptor = {
  type: 'StageElementsExtension',
  model: StageElementsExtensionModel,
  renderer: () => null,
  saveInfoParser: [StageElementsExtensionSaveInfoParser],
  creator: () => ({ _type: 'StageElementsExtension', elements: [] }),
}
