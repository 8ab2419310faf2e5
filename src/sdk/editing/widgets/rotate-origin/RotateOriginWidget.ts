/*
 * Describes the turning point marker as a widget: when it attaches, when it goes, what draws it
 * and who controls it. One check on the target element and the selection answers both attaching
 * and detaching, and the same kind of controller serves play and edit mode.
 */
import { orvuDepsContainer } from '../../../kernel/di/container'
import { EditMode, IConfigService } from '../../../kernel/ids/IConfigService'
import { IModelService } from '../../../kernel/ids/IModelService'
import type { WidgetConfig, WidgetContext } from '../../../kernel/ids/WidgetConfig'
import { RotateOriginController } from './RotateOriginController'
import { RotateOriginView } from './RotateOriginView'

function isWanted({ targetElementId, selectElementIds }: Pick<WidgetContext, 'targetElementId' | 'selectElementIds'>) {
  const modelService = orvuDepsContainer.get(IModelService)
  // Has to come first: the model is taken as present below, without another check.
  if (!targetElementId || !modelService.isModelExist(targetElementId)) return false
  const { ctrlElement } = modelService.getModelSync(targetElementId)!
  if (!ctrlElement.getShowRotateOrigin() || ctrlElement.getIsLocked()) return false
  // In play mode the marker needs a selection of at most one element; in other modes the number
  // does not matter.
  return orvuDepsContainer.get(IConfigService).getEditMode() !== EditMode.play || selectElementIds.length <= 1
}

const createController = (context: WidgetContext) => new RotateOriginController(context)

/** Shows the point that a selected element turns about, for elements that have it switched on. */
export const RotateOriginWidget: WidgetConfig = {
  id: Symbol('rotateOriginPoint'),
  canAttach: isWanted,
  canDetach: (context) => !isWanted(context),
  view: RotateOriginView,
  controllers: { playControllerCreator: createController, editControllerCreator: createController },
}
