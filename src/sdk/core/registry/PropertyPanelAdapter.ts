import { Emitter } from '../../kernel/base/Emitter'
import { orvuDepsContainer } from '../../kernel/di/container'
import { IHistoryService } from '../../kernel/ids/IHistoryService'
import { IModelService } from '../../kernel/ids/IModelService'
import type { PropertyPanelAdapterLike } from '../../kernel/ids/IPropertyPanelProvider'
import { ISelectionService } from '../../kernel/ids/ISelectionService'
import { ISlideService } from '../../kernel/ids/ISlideService'
import { getIntersect } from '../../kernel/utils/getIntersect'
import type { ElementEditableProperty } from '../../model/CtrlElement'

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
