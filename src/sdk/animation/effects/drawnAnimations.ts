import { AnimationCategory } from '../../kernel/constants/animationEnums'
import { pickRenderedAnimations } from '../../kernel/effects/animationSteps'
import type { AnimationPlayEntry } from '../queue/SlideAnimationCollection'

/** An animation of an element with the status in which it is drawn. */
export interface DrawnAnimation extends AnimationPlayEntry {
  /** Counts how often it was started. */
  run: number
}

const isEmphasis = ({ animationData }: AnimationPlayEntry) => animationData.category === AnimationCategory.Emphasis

/**
 * All animations of an element, the emphases innermost. Those without an effect now are "empty": every animation keeps
 * its box, because taking one away would mount the element anew, and its film would start again.
 */
export function drawnAtFirst(entries: readonly AnimationPlayEntry[]): DrawnAnimation[] {
  const shown = new Set(pickRenderedAnimations(entries))
  const inOrder = [...entries.filter(isEmphasis), ...entries.filter((entry) => !isEmphasis(entry))]
  return inOrder.map((entry) => ({ ...entry, status: shown.has(entry) ? entry.status : 'empty', run: 0 }))
}

/** What the players tell replaces what lets the element appear or vanish. Emphases stay as they were left. */
export function drawnAfter(drawn: readonly DrawnAnimation[], told: readonly AnimationPlayEntry[]): DrawnAnimation[] {
  const latest = new Map(pickRenderedAnimations(told).map((entry) => [entry.animationData.id, entry]))
  const known = drawn.map((before): DrawnAnimation => {
    const now = latest.get(before.animationData.id)
    latest.delete(before.animationData.id)
    if (!now) return isEmphasis(before) ? before : { ...before, status: 'empty' }
    const isStarted = now.status === 'playing' && before.status !== 'playing'
    return { ...now, run: isStarted ? before.run + 1 : before.run }
  })
  return [...known, ...[...latest.values()].map((entry) => ({ ...entry, run: 0 }))]
}

/**
 * Whether the element waits for its appearance, or has vanished. Nothing for an element that no animation shows or
 * hides.
 */
export function isHiddenAtFirst(entries: readonly AnimationPlayEntry[]): boolean | undefined {
  const decisive = pickRenderedAnimations(entries).find((entry) => !isEmphasis(entry))
  if (!decisive) return undefined
  const { animationData, status } = decisive
  return animationData.category === AnimationCategory.Appearance ? status === 'reset' : status === 'end'
}
