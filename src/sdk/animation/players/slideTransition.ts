import type { SlideModel } from '../../core/slide/SlideModel'
import { orvuDepsContainer } from '../../kernel/di/container'
import { IModelService } from '../../kernel/ids/IModelService'

/** Nothing while the slide is still being parsed: the stage may turn to it before it is there. */
export function findSlide(slideId: string | undefined): SlideModel | undefined {
  if (!slideId) return undefined
  try {
    return orvuDepsContainer.get(IModelService).getModelSync<SlideModel>(slideId)
  } catch {
    return undefined
  }
}

/** What a slide stores of its transition. `duration` is in ticks of 100 ns. */
export interface SlideTransition {
  transitionKey: string
  duration: number
}

export const noTransition: SlideTransition = { transitionKey: '', duration: 0 }

export function transitionOf(slideId: string | undefined): SlideTransition {
  const { transitionKey, duration } = findSlide(slideId)?.data.getSome(['transitionKey', 'duration']) ?? {}
  return { transitionKey: transitionKey ?? '', duration: duration ?? 0 }
}
