import { AnimationCategory, AnimationTrigger, type ElementAnimationPlayStatus } from '../constants/animationEnums'

/** A stored animation, as far as the order of playing needs it. */
export interface AnimationRecord {
  trigger?: `${AnimationTrigger}`
  category?: `${AnimationCategory}`
  /** Model id of the element that moves. */
  targetId?: string
  elementId?: string
  [field: string]: unknown
}

/** Groups play one after another, the animations of a group together. */
export interface AnimationStep<Animation> {
  series: Animation[][]
}

export interface AnimationEntry {
  animationData: AnimationRecord
  status: `${ElementAnimationPlayStatus}`
}

/** Sorts a slide's animations, given by their order numbers, into the steps that the teacher goes through. */
export function groupAnimationSeries<Animation extends AnimationRecord>(
  orders: readonly (readonly Animation[])[],
): AnimationStep<Animation>[] {
  const steps: AnimationStep<Animation>[] = []
  for (const animation of orders.flat()) {
    const series = steps.at(-1)?.series
    if (series && animation.trigger === AnimationTrigger.Before) series.at(-1)!.push(animation)
    else if (series && animation.trigger === AnimationTrigger.After) series.push([animation])
    else steps.push({ series: [[animation]] })
  }
  return steps
}

export function attachAnimationTarget<Animation extends AnimationRecord>(
  animations: readonly Animation[],
  { targetId }: { targetId: string },
): (Animation & { targetId: string; elementId: string })[] {
  return animations.map((animation) => ({ ...animation, targetId, elementId: targetId }))
}

/** An element shows all its emphases, but of the effects that let it appear or vanish only the one begun last. */
export function pickRenderedAnimations<Entry extends AnimationEntry>(entries: readonly Entry[]): Entry[] {
  const isEmphasis = ({ animationData }: Entry) => animationData.category === AnimationCategory.Emphasis
  const others = entries.filter((entry) => !isEmphasis(entry))
  const shown = others.findLast(({ status }) => status !== 'reset') ?? others[0]
  return [...entries.filter(isEmphasis), ...(shown ? [shown] : [])]
}

export function toAnimationChanges<Animation extends AnimationRecord, Status extends AnimationEntry['status']>(
  groups: readonly (readonly Animation[])[],
  status: Status,
): { animationData: Animation; status: Status }[] {
  return groups.flat().map((animationData) => ({ animationData, status }))
}
