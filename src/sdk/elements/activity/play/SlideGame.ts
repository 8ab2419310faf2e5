import { orvuDepsContainer } from '../../../kernel/di/container'
import type { IDisposable } from '../../../kernel/base/Disposable'
import { serviceAccessor } from '../../../kernel/di/serviceAccessor'
import { ITransformService } from '../../../kernel/ids/ITransformService'
import type { Point } from '../../../kernel/base/PositionInfo'
import type { ActivityItemModel } from '../item/ActivityItemModel'
import { isContainer, isInReach, itemsOfSlide } from './slideItems'

/** An activity that is played by moving its items on the slide. */
export interface SlideGame {
  /** The slide is shown. */
  begin?(): void
  /** The slide is left. Nothing goes on unseen. */
  end(): void
  /** An item is being moved. */
  hover(item: ActivityItemModel): void
  /** It has been let go; `from` is where it was taken. Answers whether that was over a place for it. */
  drop(item: ActivityItemModel, from: Point): boolean
  reset(options?: { isSilent?: boolean }): void
}

/** Has the game follow the items of its slide while they are dragged. */
export function followItems(game: SlideGame, slideId: string): IDisposable {
  const transformService = orvuDepsContainer.get(ITransformService)
  const { slideService } = serviceAccessor
  const itemOf = (isMeant: (modelId: string) => boolean) => itemsOfSlide(slideId).find(({ id }) => isMeant(id))
  // Without a move, a press and a release are no drag.
  let from: Point | undefined
  const stopHovering = transformService.onTransformChange(({ modelIds }) => {
    // While playing, items are moved one at a time.
    const item = itemOf((id) => modelIds.includes(id))
    if (!item) return
    if (!from && !isContainer(item)) slideService.elementToTop([item.id], slideId)
    from ??= item.data.getSome(['x', 'y'])
    // Moves are told of before they are made.
    queueMicrotask(() => game.hover(item))
  })
  const dropping = transformService.onElementEndMove(({ elementId }) => {
    const item = itemOf((id) => id === elementId)
    if (item && from && !game.drop(item, from) && !isInReach(item)) item.ctrlElement.resetPosition()
    from = undefined
  })
  return {
    dispose() {
      stopHovering()
      dropping.dispose()
    },
  }
}
