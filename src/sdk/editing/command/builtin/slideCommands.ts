import { serviceAccessor } from '../../../kernel/di/serviceAccessor'
import type { IElementService } from '../../../kernel/ids/IElementService'
import type { IGroupService } from '../../../kernel/ids/IGroupService'
import type { ISelectionService } from '../../../kernel/ids/ISelectionService'
import type { ISlideService } from '../../../kernel/ids/ISlideService'
import { CostIndicator, perfIndicator } from '../../../kernel/monitor/perfIndicator'
import { recordStep } from '../../history/recordStep'
import { BaseCommand } from '../BaseCommand'

interface SlideElements {
  elemIds: string[]
  /** The current slide by default. */
  slideId?: string
}

export class SelectAllCommand extends BaseCommand<ISelectionService> {
  execute() {
    this.executor.setSelectedElementIds(serviceAccessor.slideService.getElementIds())
  }
}

export class DeleteElementsCommand extends BaseCommand<ISlideService> {
  execute({ elemIds, slideId }: SlideElements) {
    const deletable = this.elementService.getElementsByIds(elemIds).filter(({ data }) => data.get('ctrlDelete'))
    recordStep(() => {
      perfIndicator.timeStart(CostIndicator.elementDelete)
      this.executor.deleteElements(
        deletable.map(({ id }) => id),
        slideId,
      )
    })
  }
}

export class ElementToTopCommand extends BaseCommand<ISlideService> {
  execute({ elemIds, slideId }: SlideElements) {
    const movable = elemIds.filter((id) => !this.elementService.getIsLocked(id))
    recordStep(() => this.executor.elementToTop(movable, slideId))
  }
}

/** Takes locked elements along, so that a background can be put behind all else. */
export class ElementToBottomCommand extends BaseCommand<ISlideService> {
  execute({ elemIds, slideId }: SlideElements) {
    recordStep(() => this.executor.elementToBottom(elemIds, slideId))
  }
}

export class SetLockCommand extends BaseCommand<IElementService> {
  execute({ elemIds, isLocked }: { elemIds: string[]; isLocked: boolean }) {
    recordStep(() => this.executor.setElementsIsLocked(elemIds, isLocked))
  }
}

/** Always of what is selected. */
export class GroupCommand extends BaseCommand<IGroupService> {
  execute() {
    recordStep(() => this.executor.group())
  }
}

export class UnGroupCommand extends BaseCommand<IGroupService> {
  execute({ elemId }: { elemId: string }) {
    recordStep(() => this.executor.unGroup(elemId))
  }
}
