import { serviceAccessor } from '../../kernel/di/serviceAccessor'
import { initMediaHack } from '../../kernel/media/initMediaHack'
import type { MediaModel } from './MediaModel'

/** Where the videos and sounds of all slides come from. */
export const elementMedia = initMediaHack()

export function isLooping({ ctrlElement }: MediaModel): boolean {
  return !ctrlElement.isInEditMode() && Boolean(ctrlElement.getElementBehavior()?.isLoopPlay)
}

/** A hidden element waits for its animation, a stage in the background for its host. */
export function startsByItself({ ctrlElement }: MediaModel): boolean {
  return (
    !ctrlElement.isInEditMode() &&
    Boolean(ctrlElement.getElementBehavior()?.isAutoPlay) &&
    ctrlElement.getElementShow() &&
    !serviceAccessor.stageService.getBackgroundMode()
  )
}
