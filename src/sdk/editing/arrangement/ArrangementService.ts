import { inject, injectable, orvuDepsContainer } from '../../kernel/di/container'
import type {
  ElementBehaviorOperations,
  IArrangementService,
  MirrorDirection,
} from '../../kernel/ids/IArrangementService'
import { IElementService } from '../../kernel/ids/IElementService'
import { IGroupService } from '../../kernel/ids/IGroupService'
import { IHistoryService } from '../../kernel/ids/IHistoryService'
import { ILogService } from '../../kernel/ids/ILogService'
import { ISelectionService } from '../../kernel/ids/ISelectionService'
import { ISlideService } from '../../kernel/ids/ISlideService'
import type { ElementModel } from '../../model/ElementModel'
import { MirrorArrangement } from './MirrorArrangement'

@injectable()
export class ArrangementService implements IArrangementService {
  private _elementBehaviorMap = new Map<string, ElementBehaviorOperations>()
  private mirrorArrangement: MirrorArrangement

  constructor(
    @inject(ISlideService) slideService: ISlideService,
    @inject(IElementService) elementService: IElementService,
    @inject(IGroupService) groupService: IGroupService,
    @inject(IHistoryService) historyService: IHistoryService,
    @inject(ISelectionService) selectionService: ISelectionService,
  ) {
    this.mirrorArrangement = new MirrorArrangement(
      slideService,
      elementService,
      groupService,
      historyService,
      selectionService,
    )
  }

  mirror(elements: ElementModel[], direction: MirrorDirection) {
    if (!Array.isArray(elements)) throw new Error('元素不能为空')
    this.mirrorArrangement.mirror(elements, direction, this._elementBehaviorMap).catch((error: unknown) => {
      orvuDepsContainer.get(ILogService).error('mirror error: ', error)
    })
  }

  registerElementsBehavior(type: string, behavior: ElementBehaviorOperations) {
    this._elementBehaviorMap.set(type, behavior)
  }
}
