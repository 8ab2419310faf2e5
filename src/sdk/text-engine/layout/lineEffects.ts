import { TextEffectFactory } from '../drawing/TextEffectFactory'
import type { LineInfo, LineRenderData, TextCharVisual } from './lineRecords'
import type { ParagraphBase } from './ParagraphBase'

/** Effects draw the text of their runs themselves, and its underlines too. */
export function GenerateTextEffects({ direction, measurer }: ParagraphBase, line: LineInfo, data: LineRenderData) {
  const arrangingType = direction.isHorizontal ? 'Horizontal' : 'Vertical'
  const charAt = (index: number) => line.CharVisuals.get(index) as TextCharVisual
  for (const series of line.SamePropIndexes.asArray()) {
    const { EffectsArgs } = charAt(series.first()).RunProperty
    if (!EffectsArgs.Any()) continue
    const chars = series.select(charAt).toList()
    data.EffectCharVisuals.pushRange(
      TextEffectFactory.CreateTextEffectChar(measurer, chars, EffectsArgs, line.Baseline, arrangingType),
    )
  }
  for (const { key, value: underline } of line.Underlines) {
    if (!underline.containsEffects || underline.isInput) continue
    data.UnderlineEffectVisuals.pushRange(TextEffectFactory.CreateUnderlineEffect(underline, charAt(key).RunProperty))
  }
}
