/*
 * Edits the list of element ids kept in the extension's data. Each change writes a new array
 * rather than altering the stored one, and the services are looked up at the time of the call.
 */
import { orvuDepsContainer } from '../../kernel/di/container'
import { AFTER_UNDO_REDO } from '../../kernel/ids/IHistoryService'
import { ISlideService } from '../../kernel/ids/ISlideService'
import { IStageService } from '../../kernel/ids/IStageService'
import type { StageElementsExtensionData } from './StageElementsExtensionData'

export class CtrlStageElementsExtension {
  constructor(private data: StageElementsExtensionData) {}

  getSlideId(): string {
    return orvuDepsContainer.get(IStageService).getCurrSlideId()
  }

  addElementsByIds(ids: readonly string[]) {
    // The set keeps the first place of an id, so adding b and c to a, b gives a, b, c.
    this.data.set('elements', [...new Set([...this.getElementIds(), ...ids])])
  }

  deleteElementsById(ids: readonly string[]) {
    this.data.set(
      'elements',
      this.getElementIds().filter((id) => !ids.includes(id)),
    )
  }

  getElementIds(): string[] {
    return this.data.get('elements')
  }

  /** The slide that is shown draws the elements, though the step may have changed nothing of its own. */
  [AFTER_UNDO_REDO]() {
    orvuDepsContainer.get(ISlideService).forceUpdate()
  }
}
