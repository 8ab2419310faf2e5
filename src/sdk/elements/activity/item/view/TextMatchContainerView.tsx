/*
 * Draws a text match container and, while a material lies over it, that material's shadow in the
 * slot. The material is found by its data id together with the container's slide, which lead to a
 * model id and then to the model.
 */
import { useService } from '../../../../kernel/di/useService'
import { IModelIdService } from '../../../../kernel/ids/IModelIdService'
import { IModelService } from '../../../../kernel/ids/IModelService'
import { textMatchSlotHeight, textMatchSlotWidth } from '../../kinds/activityKinds'
import type { ActivityItemModel } from '../ActivityItemModel'
import { ActivityItemView, ShadowItemView } from './ActivityItemView'

/** A container of a text match, with the shadow of the material that is moved over it. */
export function TextMatchContainerView({ model }: { model: ActivityItemModel }) {
  const shadow = useShadowItem(model)
  // The shadow has the slot's 309 x 67, whatever size the material has.
  return (
    <div className="text-match">
      {shadow && (
        <div className="shadow-view" style={{ left: model.data.get('hotSpotOffset') }}>
          <ShadowItemView model={shadow} width={textMatchSlotWidth} height={textMatchSlotHeight} />
        </div>
      )}
      <ActivityItemView model={model} />
    </div>
  )
}

function useShadowItem({ data, ctrlElement }: ActivityItemModel): ActivityItemModel | undefined {
  const models = useService(IModelService)
  const modelIds = useService(IModelIdService)
  // Only the first overlapping element counts. With a missing or empty list no id is looked up and
  // no shadow is drawn.
  const dataId = data.getIn('overlapElements')?.[0]
  const id = dataId && modelIds.get({ dataId, slideId: ctrlElement.getSlideId() })
  return id ? models.getModelSync<ActivityItemModel>(id) : undefined
}
