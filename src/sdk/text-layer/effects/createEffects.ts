/*
 * Makes the engine's effect objects with their values already set, for the art text looks and for
 * the shadow and reflection presets. Each call constructs a new instance and assigns the fields to
 * it, so callers share no object and fields that aren't named keep what the constructor gave them.
 */
import type { Brush } from '../../text-engine/values/brushes'
import {
  FillEffectArgs,
  FrameEffectArgs,
  HaloEffectArgs,
  PerspectiveEffectArgs,
  ReflectionEffectArgs,
  ShadowEffectArgs,
} from '../../text-engine/values/textEffects'

/** Lengths are px, angles degrees, opacities and depths go from 0 to 1. */

export const createFillEffectArgs = (FillBrush: Brush) => Object.assign(new FillEffectArgs(), { FillBrush })

export const createFrameEffectArgs = (FrameOpacity: number, FrameBrush: string, FrameThinkness: number) =>
  Object.assign(new FrameEffectArgs(), { FrameOpacity, FrameBrush, FrameThinkness })

/**
 * The colour comes first here, while a frame takes its opacity first: `halo('#04d321ff', 1, 8)`
 * has opacity 1 and weight 8.
 */
export const createHaloEffectArgs = (HaloColor: string, HaloOpacity: number, HaloWeight: number) =>
  Object.assign(new HaloEffectArgs(), { HaloColor, HaloOpacity, HaloWeight })

export const createShadowEffectArgs = (fields: {
  ShadowBlur: number
  ShadowBrush: string
  ShadowDirection: number
  ShadowDistance: number
  ShadowOpacity: number
}) => Object.assign(new ShadowEffectArgs(), fields)

export const createPerspectiveEffectArgs = (fields: {
  PerspectiveBrush: string
  PerspectiveAngle: number
  PerspectiveBlur: number
  PerspectiveDepth: number
  PerspectiveOpacity: number
}) => Object.assign(new PerspectiveEffectArgs(), fields)

/**
 * `reflection(5, 0.7, 1)` has distance 5, depth 0.7 and opacity 1.
 */
export const createReflectionEffectArgs = (
  ReflectionDistance: number,
  ReflectionDepth: number,
  ReflectionOpacity: number,
) => Object.assign(new ReflectionEffectArgs(), { ReflectionDistance, ReflectionDepth, ReflectionOpacity })
