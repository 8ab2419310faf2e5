/*
 * Turns the runs and underlines of a line that carry effects into elements and appends them to the
 * line's render data. The line needs its parts, baseline and underlines before this is called, as
 * all three are read here.
 */
import { TextEffectFactory } from '../drawing/TextEffectFactory'
import type { List } from '../values/collections'
import type { LineInfo, LineRenderData, TextCharVisual } from './lineRecords'
import { LineRun } from './LineRun'
import type { ParagraphBase } from './ParagraphBase'

/** Effects draw the text of their runs themselves, and its underlines too. */
export function GenerateTextEffects({ direction, measurer }: ParagraphBase, line: LineInfo, data: LineRenderData) {
  const arrangingType = direction.isHorizontal ? 'Horizontal' : 'Vertical'
  for (const part of line.Parts) {
    if (!(part instanceof LineRun) || !part.RunProperty.EffectsArgs.Any()) continue
    // `part.Index` counts from the line's start, as `CharVisuals` does. Lines without effects
    // never get here, so their char visuals stay unmade.
    const chars = line.CharVisuals.GetRange(part.Index, part.Chars.length) as List<TextCharVisual>
    data.EffectCharVisuals.pushRange(
      TextEffectFactory.CreateTextEffectChar(
        measurer,
        chars,
        part.RunProperty.EffectsArgs,
        line.Baseline,
        arrangingType,
      ),
    )
  }
  for (const { key, value: underline } of line.Underlines) {
    if (!underline.containsEffects || underline.isInput) continue
    data.UnderlineEffectVisuals.pushRange(
      TextEffectFactory.CreateUnderlineEffect(underline, (line.CharVisuals.get(key) as TextCharVisual).RunProperty),
    )
  }
}
