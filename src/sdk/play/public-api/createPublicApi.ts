import { orvuDepsContainer } from '../../kernel/di/container'
import { IHistoryService } from '../../kernel/ids/IHistoryService'
import { IModelService } from '../../kernel/ids/IModelService'
import { ISelectionService } from '../../kernel/ids/ISelectionService'
import { ITransformService } from '../../kernel/ids/ITransformService'
import { createAnimationApi } from './animationApi'
import { createClipboardApi } from './clipboardApi'
import { createComponentApi } from './componentApi'
import { createCoursewareApi } from './coursewareApi'
import { createElementApi } from './elementApi'
import { forward } from './forward'
import { createSlideApi } from './slideApi'
import { createStageApi } from './stageApi'
import { createStageToolApi } from './stageToolApi'
import { createThumbnailApi } from './thumbnailApi'

const createHistoryApi = () =>
  forward(orvuDepsContainer.get(IHistoryService), [
    'undo',
    'redo',
    'startRecord',
    'endRecord',
    'onAfterUndo',
    'onAfterRedo',
    'getUndoStackLength',
    'getRedoStackLength',
    'doWithRecordAction',
    'onSlideActionChange',
  ])

const createModelApi = () =>
  forward(orvuDepsContainer.get(IModelService), ['getModelSync', 'getModelIdBySaveInfoId', 'getSaveInfoIdByModelId'])

const createSelectionApi = () =>
  forward(orvuDepsContainer.get(ISelectionService), [
    'onSelectedElementChange',
    'getSelectedElements',
    'clearActiveElements',
    'getSelectedElementTypes',
    'setSelectedElementIds',
    'enableSelection',
    'disableSelection',
    'enableRangeSelect',
    'disableRangeSelect',
  ])

const createTransformApi = () => ({ onElementEndMove: orvuDepsContainer.get(ITransformService).onElementEndMove })

/**
 * What a host drives a running player with. Making it brings the stage and its services into being, in this order, so
 * they must be bound and the components registered.
 */
export function createPublicApi() {
  return {
    history: createHistoryApi(),
    slide: createSlideApi(),
    stage: createStageApi(),
    stageTool: createStageToolApi(),
    model: createModelApi(),
    selection: createSelectionApi(),
    component: createComponentApi(),
    element: createElementApi(),
    clipboard: createClipboardApi(),
    transform: createTransformApi(),
    thumbnail: createThumbnailApi(),
    courseware: createCoursewareApi(),
    animation: createAnimationApi(),
  }
}

export type PublicApi = ReturnType<typeof createPublicApi>
