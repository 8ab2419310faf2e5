/*
 * Builds the stage on which browser tests play the host: an editor with the given elements, and
 * the facades of the SDK on top. The SDK's module is loaded before `IOrvuV2SDK` is resolved, so
 * the order of these steps matters. The helpers ask their services anew at each call and thus show
 * the present state.
 */
import type { SaveRecord } from '../../../kernel/base/SaveRecord'
import { orvuDepsContainer } from '../../../kernel/di/container'
import { IHistoryService } from '../../../kernel/ids/IHistoryService'
import { IModelService } from '../../../kernel/ids/IModelService'
import { ISelectionService } from '../../../kernel/ids/ISelectionService'
import { ISlideService } from '../../../kernel/ids/ISlideService'
import type { ElementModel } from '../../../model/ElementModel'
import { elementTypeRegistry } from '../../../startup/elementTypeRegistry'
import { pointerStage } from '../../../testing/pointerStage'
import { IOrvuV2SDK } from '../../OrvuV2SdkAdapter'
import { v2SdkContainerModule } from '../../v2SdkContainerModule'

/** What a host has in hand while a courseware of one slide is edited. Close it when the test ends. */
export async function hostStage(elements: SaveRecord[] = []) {
  // Hands over all element types, not just those of the given elements, since a test may add
  // others later.
  const stage = await pointerStage('edit', elements, Object.values(elementTypeRegistry))
  orvuDepsContainer.load(v2SdkContainerModule)
  const { get } = stage
  return {
    ...stage,
    facades: get(IOrvuV2SDK).editor.element,
    undo: () => get(IHistoryService).undo(),
    // Replaces the selection; without arguments it becomes empty.
    select: (...selected: { id: string }[]) =>
      get(ISelectionService).setSelectedElementIds(selected.map(({ id }) => id)),
    types: (slideId?: string) => get(ISlideService).getAllElementsType(slideId),
    /** All elements of the current slide. */
    models: <Model = ElementModel>() =>
      get(ISlideService)
        .getElementIds()
        .map((id) => get(IModelService).getModelSync(id) as Model),
  }
}
