/*
 * Keeps the named looks of art text as ordered lists of effects and translates both ways between a
 * look's key and its effects. When `textEffectUtil` is made, each preset becomes one collection,
 * held for the life of the instance. A lookup by key hands out a clone of that collection, and a
 * lookup by effects compares against it. The values of a preset therefore do two jobs: they draw a
 * new art text and they decide which existing texts are recognised.
 */
import { sdkAssets } from '../../assets/sdkAssets'
import { ColorBrush, ImageBrush, LinearGradientBrush } from '../../text-engine/values/brushes'
import { EffectArgsCollection, type EffectArgs } from '../../text-engine/values/textEffects'
import {
  createFillEffectArgs as fill,
  createFrameEffectArgs as frame,
  createHaloEffectArgs as halo,
  createPerspectiveEffectArgs as perspective,
  createReflectionEffectArgs as reflection,
  createShadowEffectArgs as shadow,
} from './createEffects'

/**
 * The letters get one plain colour.
 */
const colour = (text: string) => fill(new ColorBrush(text))

/**
 * The number completes the asset's key, so `picture(1)` fills with `orvu_images_text_material1`.
 */
const picture = (number: 1 | 2 | 3 | 4) => fill(new ImageBrush(sdkAssets[`orvu_images_text_material${number}`]))

/** From the top of the text to its bottom. */
const gradient = (...colours: [top: string, middle: string, bottom: string]) =>
  fill(
    new LinearGradientBrush({
      StartPoint: { X: 0.5, Y: 0 },
      EndPoint: { X: 0.5, Y: 1 },
      GradientStops: colours.map((Color, index) => ({ Color, Offset: index / 2 })),
    }),
  )

/**
 * By position: `drop(1, '#333333', 225, 6, 0.4)` has a blur of 1, a direction of 225, a distance
 * of 6 and an opacity of 0.4.
 */
const drop = (
  ShadowBlur: number,
  ShadowBrush: string,
  ShadowDirection: number,
  ShadowDistance: number,
  ShadowOpacity: number,
) => shadow({ ShadowBlur, ShadowBrush, ShadowDirection, ShadowDistance, ShadowOpacity })

/**
 * Blur, depth and opacity are fixed, so the looks that use this differ only in brush and angle.
 */
const cast = (PerspectiveBrush: string, PerspectiveAngle: number) =>
  perspective({ PerspectiveBrush, PerspectiveAngle, PerspectiveBlur: 1, PerspectiveDepth: 0.3, PerspectiveOpacity: 1 })

/** The looks of art text. A text has one of them when it has the same effects in the same order. */
const presets = {
  blueShadow0: [colour('#5b9bd5'), drop(1, '#333333', 225, 6, 0.4)],
  blueShadow1: [drop(1, '#71aadc', 315, 6, 0.6), colour('#2e75b6')],
  blackShadow: [colour('#333333'), drop(3, '#333333', 315, 6, 0.4)],
  orangeFrame: [frame(1, '#ed7d31', 5), colour('#FFFFFF')],
  greenHalo: [halo('#04d321ff', 1, 8), colour('#FFFFFF')],
  blueHalo: [halo('#81c4ffff', 1, 10), colour('#FFFFFF'), frame(0.5, '#2e75b6', 2.5)],
  greenFill: [drop(1, '#548235', 315, 6, 0.8), frame(1, '#548235', 0.5), picture(1)],
  orangeFill: [drop(1, '#ed7d31', 315, 6, 0.8), frame(1, '#ed7d31', 1.6), picture(2)],
  blueFill: [frame(1, '#4472c4', 2), picture(3)],
  blackFill: [picture(4)],
  blueReflection: [reflection(5, 0.7, 1), gradient('#203864', '#4472c4', '#8faadc')],
  orangeReflection: [colour('#ed7d31'), reflection(8, 0.3, 0.4)],
  yellowGradient: [frame(1, '#ffc000', 1), gradient('#ffc000', '#ffd966', '#fff2cc')],
  greenGradient: [frame(1, '#92d050', 2), gradient('#70ad47', '#70ad47', '#e2f0d9')],
  greenPerspective: [colour('#92d050'), frame(1, '#385723', 2), cast('#a9d18e', 150)],
  bluePerspective: [halo('#81c4ffff', 1, 8), colour('#FFFFFF'), frame(0.5, '#236bad', 2), cast('#236bad', 30)],
} satisfies Record<string, EffectArgs[]>

/**
 * Follows the keys of `presets`, because `satisfies` checks the entries without widening the keys
 * to `string`.
 */
export type ArtTextKey = keyof typeof presets

function collect(effects: readonly EffectArgs[]): EffectArgsCollection {
  const collection = new EffectArgsCollection()
  // The collection holds copies, so changing an effect in it leaves the one that was passed in
  // alone.
  for (const effect of effects) collection.Add(effect.Clone())
  return collection
}

export class TextEffectUtil {
  private readonly DefaultEffects = new Map<string, EffectArgsCollection>(
    Object.entries(presets).map(([key, effects]) => [key, collect(effects)]),
  )

  /** Empty for a key without a preset. */
  GetDefaultEffect(key: string): EffectArgsCollection {
    // The stored collection must not leave this class: a caller that changed it would also change
    // what `GetDefaultEffectKey` compares with.
    return this.DefaultEffects.get(key)?.Clone() ?? new EffectArgsCollection()
  }

  /** Empty for a text without effects, null for one with effects of its own. */
  GetDefaultEffectKey(effects?: EffectArgsCollection | null): string | null {
    // A missing collection is answered like an unknown look, with null; only one that exists and
    // is empty gives ''.
    if (!effects) return null
    if (!effects.Any()) return ''
    return [...this.DefaultEffects].find(([, preset]) => preset.Equals(effects))?.[0] ?? null
  }

  /**
   * Makes no use of `this`, so it can be taken off the instance and called alone, as the tests do.
   */
  GenerateShadowEffect(effect: EffectArgs): EffectArgsCollection {
    return collect([effect])
  }
}

export const textEffectUtil = new TextEffectUtil()
