import { pick } from 'lodash-es'
import type { Animation } from '../../animation/records/AnimationSaveInfoParser'
import { recordStep } from '../../editing/history/recordStep'
import { AnimationTrigger } from '../../kernel/constants/animationEnums'
import paper from '../../kernel/base/paper'
import { host } from '../host'

type Property = Parameters<ReturnType<typeof host>['editor']['animation']['updateElementAnimation']>[0]['property']

/** Durations are stored in ticks of 100 ns. */
export const TICKS = 10_000_000

/** What a new animation begins with; each effect takes of it what it knows. */
const defaults = {
  duration: TICKS,
  delay: 0,
  repeatBehavior: 1,
  orientation: 'LeftToRight',
  direction: 'Horizontal',
  magnitude: 'Medium',
  startSize: 1,
  endSize: 1.5,
} as Property

const ends: Record<string, number> = { RotationEmphasis: 90, Transparency: 0.5 }

export const needsPath = (type: string) => type === 'Curve' || type === 'Line'

const write = (elementIds: string[], animationType: string, propertyOf: (elementId: string) => Property | undefined) =>
  recordStep(() =>
    elementIds.flatMap((elementId) => {
      const { stage, editor } = host()
      const property = propertyOf(elementId)
      if (!property) return []
      const slideId = stage.getCurrentSlideId()
      return editor.animation.updateElementAnimation({ slideId, elementId, animationType, property }).id ?? []
    }),
  )

export const animationOf = (elementId: string, category: string): Animation | undefined =>
  host()
    .animation.getElementAnimations(elementId)
    .find((animation) => animation.category === category)

/**
 * An element has one animation of each category. What both effects know stays as it was set. Elements that are animated
 * together play together.
 */
export function chooseEffect(elementIds: string[], category: string, type: string, path?: string) {
  const firstNew = elementIds.find((id) => !animationOf(id, category))
  const chosen = write(elementIds, type, (elementId) => {
    const present = animationOf(elementId, category)
    const kept = pick(present, 'id', 'duration', 'delay', 'repeatBehavior', 'orientation', 'animationAudio')
    const trigger = !present && elementId !== firstNew && { trigger: AnimationTrigger.Before }
    return { ...defaults, ...trigger, ...kept, ...(type in ends && { end: ends[type] }), ...(path && { path }) }
  })
  host().animation.setActAnimations(chosen)
  if (chosen[0]) host().animation.previewElementAnimation(chosen[0])
}

/** Stored paths begin where the element is, and drawn ones in its middle. */
function fromStart(path: string): string {
  const drawn = new paper.CompoundPath(path)
  const { x, y } = drawn.firstSegment.point
  drawn.translate(new paper.Point(-x, -y))
  return drawn.pathData
}

/** Lets the user draw the path from the element on. The click that ends it would leave nothing selected. */
export function drawPath(elementIds: string[], category: string, type: string) {
  host().editor.animation.createPathAnimation({
    finishCallback({ path, isValidShape }) {
      if (!isValidShape) return
      chooseEffect(elementIds, category, type, fromStart(path))
      setTimeout(() => host().stage.setActiveElements(elementIds))
    },
  })
}

export function removeEffect(elementIds: string[], category: string) {
  write(elementIds, '', (elementId) => {
    const id = animationOf(elementId, category)?.id
    return id ? { id } : undefined
  })
}

export function changeAnimation(elementIds: string[], { category, type }: Animation, change: Property) {
  const numbers = elementIds.map((id) => animationOf(id, category!)?.number)
  write(elementIds, type, (elementId) => {
    const present = animationOf(elementId, category!)
    if (present?.type !== type) return undefined
    // Of those that follow each other the first one leads, and the others start with it.
    const trigger = change.trigger && numbers.includes(present.number - 1) && { trigger: AnimationTrigger.Before }
    return { ...change, ...trigger, id: present.id }
  })
}
