import { groupBy, sortBy } from 'lodash-es'
import { groupAnimationSeries, toAnimationChanges } from '../../kernel/effects/animationSteps'
import { orvuDepsContainer } from '../../kernel/di/container'
import { IConfigService } from '../../kernel/ids/IConfigService'
import type { Animation } from '../records/AnimationSaveInfoParser'
import type {
  AnimationPlayEntry,
  AnimationQueue,
  PlayStatus,
  SlideAnimationCollection,
} from './SlideAnimationCollection'

const isPlayMode = () => orvuDepsContainer.get(IConfigService).getEditMode() === 'play'

/** Takes a list for each element of the slide, in the order of the elements. */
export function groupAnimationQueues(
  elementAnimations: readonly (readonly Animation[])[],
  slideId: string,
): SlideAnimationCollection {
  const ordered = sortBy(elementAnimations.flat().filter(hasPlace), 'number')
  const bySource = groupBy(
    ordered.filter(({ triggerSource }) => triggerSource),
    'triggerSource',
  )
  const elements: Record<string, AnimationQueue> = {}
  // Triggers stand in the order in which the elements name them, whatever their numbers.
  for (const { triggerSource } of elementAnimations.flat())
    if (triggerSource) elements[triggerSource] ??= queueOf(bySource[triggerSource] ?? [], 'reset')
  const main = ordered.filter(({ triggerSource }) => !triggerSource)
  return { slideId, switch: queueOf(main, isPlayMode() ? 'reset' : 'empty'), elements }
}

/** An animation without a proper number is never played. */
const hasPlace = ({ number }: Animation) => Number.isInteger(number) && number >= 0

const queueOf = (animations: Animation[], status: PlayStatus): AnimationQueue => ({
  playStatus: { index: 0, status },
  queue: groupAnimationSeries([animations]),
})

const queuesOf = (collection: SlideAnimationCollection) => [...Object.values(collection.elements), collection.switch]

/** Every animation of the slide with the status that the position of its queue gives it. */
export function collectSlideAnimations(collection: SlideAnimationCollection): AnimationPlayEntry[] {
  const before = isPlayMode() ? 'reset' : 'empty'
  return queuesOf(collection).flatMap(({ queue, playStatus: { index, status } }) =>
    queue.flatMap(({ series }, step) => {
      const hasPlayed = step < index || (step === index && status === 'end')
      return toAnimationChanges(series, hasPlayed ? 'end' : before)
    }),
  )
}

export function findSlideAnimation(collection: SlideAnimationCollection, id: string): Animation | undefined {
  const queues = [collection.switch, ...Object.values(collection.elements)]
  const groups = queues.flatMap(({ queue }) => queue.flatMap(({ series }) => series))
  // Copied elements may share ids. A group that names one twice doesn't tell which is meant.
  return groups
    .map((group) => group.filter((animation) => animation.id === id))
    .findLast((found) => found.length === 1)?.[0]
}
