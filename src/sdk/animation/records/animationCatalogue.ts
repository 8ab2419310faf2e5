/*
 * Lists the effects and slide transitions that an author may pick, with the properties that can be
 * edited for each. Element effects are grouped by category. A transition with variants carries two
 * lookups built from one table, which turn an orientation into the stored key and back; a plain
 * transition has neither, so callers must allow for their absence.
 */
import { AnimationCategory } from '../../kernel/constants/animationEnums'
import type { Animation } from './AnimationSaveInfoParser'

/** An effect of elements that an author may pick. */
export interface ElementAnimationEntry {
  /** An animation's `type`. */
  key: string
  editableProperties: (keyof Animation)[]
}

const always = ['duration', 'delay', 'animationAudio', 'repeatBehavior'] as const

/**
 * The common properties come first: "ScaleIn" has just those four, while "Curve" has "path" as a
 * fifth.
 */
const entry = (key: string, ...more: (keyof Animation)[]): ElementAnimationEntry => ({
  key,
  editableProperties: [...always, ...more],
})

/**
 * The type demands a list for each member of the category enum, so a new category doesn't compile
 * until it has one here.
 */
export const elementAnimationList: Record<AnimationCategory, ElementAnimationEntry[]> = {
  [AnimationCategory.Appearance]: [
    entry('FadeIn'),
    entry('DiagonalWipeIn', 'orientation'),
    entry('TranslateIn', 'orientation'),
    entry('TranslateFadeIn', 'orientation'),
    entry('ScaleIn'),
    entry('DissolveInEffect'),
    entry('BlindIn', 'direction'),
    entry('RippleInEffect'),
    entry('RotationFadeIn'),
    entry('WipeDropIn'),
    entry('InchingScaleIn'),
    entry('JumpIn', 'orientation'),
    entry('WhirlFadeIn'),
    entry('SpiralScaleIn'),
    entry('Drop'),
    entry('WhirlIn'),
    entry('RotationIn'),
  ],
  [AnimationCategory.Emphasis]: [
    entry('Curve', 'path'),
    entry('Line', 'path'),
    entry('Flicker', 'magnitude'),
    entry('Shake', 'magnitude'),
    entry('Heartbeat', 'magnitude'),
    entry('Bounce', 'magnitude'),
    entry('Wave'),
    entry('RotationEmphasis', 'end'),
    entry('Zoom', 'endSize'),
    entry('Reversal', 'magnitude'),
    entry('Transparency', 'end'),
  ],
  [AnimationCategory.Disappearance]: [
    entry('FadeOut'),
    entry('DiagonalWipeOut', 'orientation'),
    entry('TranslateOut', 'orientation'),
    entry('TranslateFadeOut', 'orientation'),
    entry('ScaleOut'),
    entry('RandomizedLinesOutEffect', 'direction'),
    entry('DissolveOutEffect'),
    entry('RippleOutEffect', 'orientation'),
    entry('JumpOut', 'orientation'),
    entry('WhirlFadeOut'),
    entry('WhirlOut'),
    entry('SpiralScaleOut'),
  ],
}

type TransitionOrientation = string | number

/** A slide transition that an author may pick. Some are stored under a key for each orientation. */
export interface SlideTransitionEntry {
  /**
   * For a transition with variants this is their common name, such as "SlideTo", which isn't
   * itself a stored key in its table.
   */
  key: string
  editableProperties: string[]
  /** From an orientation to the stored key. */
  _getRealAnimationType?(orientation: TransitionOrientation): string | undefined
  _getOrientationByRealAnimationType?(storedKey: string): TransitionOrientation | undefined
}

/**
 * The property is the name under which the variant is edited: "orientation" for "Circle",
 * "direction" for "RandomizedLines". Values in the table must differ from each other, since the
 * search by orientation stops at the first match.
 */
function oriented(key: string, property: string, storedKeys: Record<string, TransitionOrientation>) {
  return {
    key,
    editableProperties: ['duration', property],
    // The comparison is strict: for "RandomizedLines" the number 1 finds
    // "RandomizedLinesVertical", but the text "1" finds nothing and gives undefined.
    _getRealAnimationType: (orientation: TransitionOrientation) =>
      Object.keys(storedKeys).find((storedKey) => storedKeys[storedKey] === orientation),
    // A key of another transition gives undefined, so this also tells whether an entry owns a
    // stored key. Compare with undefined and don't test for truth, because
    // "RandomizedLinesHorizontal" gives 0.
    _getOrientationByRealAnimationType: (storedKey: string): TransitionOrientation | undefined => storedKeys[storedKey],
  }
}

const plain = (key: string): SlideTransitionEntry => ({ key, editableProperties: ['duration'] })

/** By group; there is one. */
export const slideTransitionList: Record<string, SlideTransitionEntry[]> = {
  0: [
    plain('Fade'),
    oriented('SlideTo', 'orientation', {
      SlideToLeft: 'SlideToLeft',
      SlideToRight: 'SlideToRight',
      SlideToTop: 'SlideToTop',
      SlideToBottom: 'SlideToBottom',
    }),
    oriented('Circle', 'orientation', { CircleIn: 'CircleIn', CircleOut: 'CircleOut' }),
    plain('LineReveal'),
    oriented('RandomizedLines', 'direction', { RandomizedLinesHorizontal: 0, RandomizedLinesVertical: 1 }),
    plain('Dissolve'),
    plain('Magic'),
  ],
}
