/*
 * Registers one shared view under every motion key and under None, which has no motion.
 */
import { slideTransitionRegistry } from '../../kernel/effects/effectRegistries'
import { slideMotions } from './slideMotions'
import { SlideTransition } from './SlideTransition'

export function registerSlideTransitions() {
  for (const key of ['None', ...Object.keys(slideMotions)]) slideTransitionRegistry[key] = SlideTransition
}
