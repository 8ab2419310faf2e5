import type { CharMeasurer } from '../fonts/CharMeasurer'
import type { UnderlineRenderData } from '../layout/lineRecords'
import type { Brush } from '../values/brushes'
import { List } from '../values/collections'
import type { ArrangingType } from '../values/enums'
import type { RunProperty } from '../values/RunProperty'
import { FillEffectArgs, type EffectArgsCollection } from '../values/textEffects'
import { CreateEffectContainer } from './effectElements'
import type { EffectChar } from './TextEffectProperties'
import { drawUnderlineEffects } from './underlineEffects'

/** Makes the elements that show text with effects. They stand in for the plain text of the run. */
export const TextEffectFactory = {
  /** For a run or a marker. Columns place every char by itself. Neither measurer nor baseline changes the drawing. */
  CreateTextEffectChar(
    _measurer: CharMeasurer | null | undefined,
    charVisuals: List<EffectChar>,
    effectsArgs: EffectArgsCollection,
    _baseline = 0,
    arrangingType: ArrangingType = 'Horizontal',
  ): List<Element> {
    if (!charVisuals.any()) return new List()

    this.FixTextEffects(effectsArgs, charVisuals.first().RunProperty!.Foreground)
    const chars = charVisuals.asArray()
    const effects = byPriority(effectsArgs)
    const isVertical = arrangingType !== 'Horizontal'
    const groups = isVertical ? chars.map((char) => [char]) : [chars]
    const fillBrush = getFillBrush(effectsArgs)
    return new List(groups.flatMap((group) => CreateEffectContainer({ chars: group, isVertical, fillBrush }, effects)))
  },

  /** `runProperty` is the run as drawn. */
  CreateUnderlineEffect(underline: UnderlineRenderData, runProperty: RunProperty): List<Element> {
    const { EffectsArgs, Foreground, Hyperlink } = runProperty
    this.FixTextEffects(EffectsArgs, Foreground)
    const fillBrush = Hyperlink ? Foreground : getFillBrush(EffectsArgs)
    return new List(drawUnderlineEffects(underline, byPriority(EffectsArgs), fillBrush))
  },

  /** The text itself is a fill too: without one, only its effects would show. */
  FixTextEffects(effectsArgs: EffectArgsCollection, foreground: Brush) {
    if (effectsArgs.ContainsType('Fill')) return
    const fill = new FillEffectArgs()
    fill.Opacity = effectsArgs.Data.firstOrDefault()?.Opacity ?? 1
    fill.FillBrush = foreground.Clone()
    effectsArgs.Add(fill)
  },
}

const byPriority = (effects: EffectArgsCollection) => effects.OrderBy(({ Priority }) => Priority).toArray()

const getFillBrush = (effects: EffectArgsCollection): Brush | null | undefined =>
  effects.Data.asArray().find((effect) => effect.Type === 'Fill')?.FillBrush
