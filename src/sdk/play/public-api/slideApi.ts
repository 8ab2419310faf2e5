/*
 * Gives hosts the slide operations, nearly all of them forwarded unchanged to the slide service.
 * The one answer worked out here is whether a slide holds an activity, which can be stored in two
 * ways: as an extension of the slide or as an element on it.
 */
import { orvuDepsContainer } from '../../kernel/di/container'
import { IModelService } from '../../kernel/ids/IModelService'
import { ISlideService } from '../../kernel/ids/ISlideService'
import { forward } from './forward'

export interface SlideActivityInfo {
  containActivity: boolean
  /** The activity's `key`. */
  activityType: string
}

export function createSlideApi() {
  const slideService = orvuDepsContainer.get(ISlideService)
  return {
    ...forward(slideService, [
      'addElements',
      'getEditableProperty',
      'setEditableProperty',
      'getAllElementsType',
      'getElementIds',
      'onElementsDeleted',
      'onElementsAdded',
      'onElementsOrderChanged',
      'onBeforeElementsDeleted',
      'getSlideNote',
      'getSlideZoom',
      'onSlideZoomChange',
      'getEventPointInSlide',
      'afterTouchSlideRatioChanged',
      'getScaleRatio',
      'getSlidePosition',
      'getSize',
      'getScaleSize',
      'onSlideMouseDown',
      'deleteElements',
      'removeSlidePadding',
      'setSlideNote',
      'setSlideZoom',
      'setSlideZoomAble',
      'setMinSlideZoomRatio',
    ]),
    onSlideMount: slideService.registerSlideMount,

    getSlideActivityInfo(slideId?: string): SlideActivityInfo {
      // The first extension of this type wins; the elements are searched only when there is none.
      const [extension] = slideService.getExtensionsByType('Activity', slideId)
      const activity = extension ?? findOnlineActivity(slideService.getElementIds(slideId))
      // Without an activity, or with one that has no key, the type is an empty string rather than
      // undefined.
      return { containActivity: Boolean(activity), activityType: activity?.data.get(['key']) || '' }
    },
  }
}

function findOnlineActivity(elementIds: string[]) {
  const models = orvuDepsContainer.get(IModelService)
  // An id without a loaded model is passed over, and the first match in the order of the ids is
  // taken.
  return elementIds.map((id) => models.getModelSync(id)).find((model) => model?.data.get('_type') === 'OnlineActivity')
}
