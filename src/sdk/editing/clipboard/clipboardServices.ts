import type { IComponentService } from '../../kernel/ids/IComponentService'
import type { IElementService } from '../../kernel/ids/IElementService'
import type { IHistoryService } from '../../kernel/ids/IHistoryService'
import type { Logger } from '../../kernel/ids/ILogService'
import type { IModelService } from '../../kernel/ids/IModelService'
import type { IReferenceManager } from '../../kernel/ids/IReferenceManager'
import type { ISelectionService } from '../../kernel/ids/ISelectionService'
import type { ISlideService } from '../../kernel/ids/ISlideService'
import type { IStageService } from '../../kernel/ids/IStageService'

/** What copying and pasting work with. */
export interface ClipboardServices {
  model: IModelService
  selection: ISelectionService
  slide: ISlideService
  stage: IStageService
  component: IComponentService
  log: Logger
  elementService: IElementService
  historyService: IHistoryService
  referenceManager: IReferenceManager
}
