import type { ElementEditableProperty } from '../../model/CtrlElement'
import { Emitter } from '../base/Emitter'
import { orvuDepsContainer } from '../di/container'
import { IHistoryService } from '../ids/IHistoryService'
import { IModelService } from '../ids/IModelService'
import type { PropertyPanelAdapterLike } from '../ids/IPropertyPanelProvider'
import { ISelectionService } from '../ids/ISelectionService'
import { ISlideService } from '../ids/ISlideService'
import { getIntersect } from '../utils/getIntersect'

/** Base of what stands between a property panel and the selected elements. */
export class PropertyPanelAdapter implements PropertyPanelAdapterLike {
  refresh = new Emitter()
  onRefresh = this.refresh.event
  protected modelService = orvuDepsContainer.get(IModelService)
  protected selectionService = orvuDepsContainer.get(ISelectionService)
  protected historyService = orvuDepsContainer.get(IHistoryService)
  protected slideService = orvuDepsContainer.get(ISlideService)

  /** Called when the selection or an element has changed. */
  update() {}

  getElementsConfig(): unknown {
    return undefined
  }

  /** What all selected elements have in common; no value where they differ. */
  getEditableProperty(): Partial<ElementEditableProperty> {
    return getIntersect(
      this.selectionService.getSelectedElements().map(({ ctrlElement }) => ctrlElement.getEditableProperty()),
    )
  }
}
