import { serviceAccessor } from '../../../kernel/di/serviceAccessor'
import type { WidgetConfig, WidgetContext } from '../../../kernel/ids/WidgetConfig'
import type { ShapeModel } from '../model/ShapeModel'
import { adjustGeneratorRegistry } from '../presets/adjustGeneratorRegistry'
import { AdjustPointWidgetController } from './AdjustPointWidgetController'
import { AdjustPointWidgetView } from './AdjustPointWidgetView'

function isWanted({ selectElementIds }: Pick<WidgetContext, 'selectElementIds'>): boolean {
  const { configService, modelService } = serviceAccessor
  const [id, ...others] = selectElementIds
  if (!configService.isEditMode() || !id || others.length > 0 || !modelService.isModelExist(id)) return false
  const { data, ctrlElement } = modelService.getModelSync<ShapeModel>(id)!
  return data.get('_type') === 'Shape' && ctrlElement.getGeometryType() in adjustGeneratorRegistry
}

const createController = (context: WidgetContext) => new AdjustPointWidgetController(context)

/** Handles that reshape a preset within its box. */
export const AdjustPointWidget: WidgetConfig = {
  id: Symbol('adjustPointWidget'),
  canAttach: isWanted,
  canDetach: (context) => !isWanted(context),
  view: AdjustPointWidgetView,
  controllers: { playControllerCreator: createController, editControllerCreator: createController },
}
