/*
 * Holds the ready-made shadows and reflections by name. The two lookups at the end find a function
 * in a table and call it, so each result is a new object that the caller may change, as
 * `modifyShadow` does. All presets take their blur and colour, where they have one, from the
 * shared constants, and their opacity too unless an entry sets its own.
 */
import type {
  PerspectiveEffectArgs,
  ReflectionEffectArgs,
  ShadowEffectArgs,
} from '../../text-engine/values/textEffects'
import {
  createPerspectiveEffectArgs as perspective,
  createReflectionEffectArgs as reflection,
  createShadowEffectArgs as shadow,
} from './createEffects'

export enum ShadowType {
  DropShadowRightDown = 'DropShadowRightDown',
  DropShadowCenter = 'DropShadowCenter',
  DropShadowLeftDown = 'DropShadowLeftDown',
  DropShadowDown = 'DropShadowDown',
  PerspectiveLeftUp = 'PerspectiveLeftUp',
  PerspectiveRightUp = 'PerspectiveRightUp',
  PerspectiveDown = 'PerspectiveDown',
  PerspectiveLeftDown = 'PerspectiveLeftDown',
  PerspectiveRightDown = 'PerspectiveRightDown',
}

export enum ReflectionType {
  Reflection0Pt = 'Reflection0Pt',
  Reflection0PtHalf = 'Reflection0PtHalf',
  Reflection0PtAll = 'Reflection0PtAll',
  Reflection4Pt = 'Reflection4Pt',
  Reflection4PtHalf = 'Reflection4PtHalf',
  Reflection4PtAll = 'Reflection4PtAll',
}

const BLUR = 8
const COLOUR = '#000000'
const OPACITY = 0.4

/**
 * With the defaults, `drop(315)` has distance 5 and opacity 0.4.
 */
const drop = (ShadowDirection: number, ShadowDistance = 5, ShadowOpacity = OPACITY) =>
  shadow({ ShadowBlur: BLUR, ShadowBrush: COLOUR, ShadowDirection, ShadowDistance, ShadowOpacity })

const cast = (PerspectiveAngle: number) =>
  perspective({
    PerspectiveBrush: COLOUR,
    PerspectiveAngle,
    PerspectiveBlur: BLUR,
    PerspectiveDepth: 0.3,
    PerspectiveOpacity: OPACITY,
  })

/**
 * The `Record` type demands an entry for each member of `ShadowType`, so a new member without one
 * doesn't compile.
 */
const shadows: Record<ShadowType, () => ShadowEffectArgs | PerspectiveEffectArgs> = {
  DropShadowRightDown: () => drop(315),
  // The one entry that replaces the defaults: distance 0 and opacity 1.
  DropShadowCenter: () => drop(0, 0, 1),
  DropShadowLeftDown: () => drop(225),
  DropShadowDown: () => drop(270),
  PerspectiveLeftUp: () => cast(30),
  PerspectiveRightUp: () => cast(150),
  // 360 rather than 0; the tests expect this number.
  PerspectiveDown: () => cast(360),
  PerspectiveLeftDown: () => cast(210),
  PerspectiveRightDown: () => cast(330),
}

/**
 * Two distances, 0 and 3, each with the depths 0.8, 0.5 and 0.2.
 */
const reflections: Record<ReflectionType, () => ReflectionEffectArgs> = {
  Reflection0Pt: () => reflection(0, 0.8, OPACITY),
  Reflection0PtHalf: () => reflection(0, 0.5, OPACITY),
  Reflection0PtAll: () => reflection(0, 0.2, OPACITY),
  Reflection4Pt: () => reflection(3, 0.8, OPACITY),
  Reflection4PtHalf: () => reflection(3, 0.5, OPACITY),
  Reflection4PtAll: () => reflection(3, 0.2, OPACITY),
}

/** The shadows and reflections that users choose from. Each call makes a new one. */
export const textShadowPresets = {
  // Takes the plain string as well as the enum member. No type, or a name that isn't in the table,
  // gives undefined.
  getTextEffectArgsFromShadowType: (type?: `${ShadowType}`) => (type ? shadows[type]?.() : undefined),
  getTextEffectArgsFromReflectionType: (type?: `${ReflectionType}`) => (type ? reflections[type]?.() : undefined),
}
