import type { RunProperty } from '../values/RunProperty'
import { lineHeightRatio } from './fontMetrics'

/**
 * Line spacing in the engine's unit: 1 adds no space, each step above it a tenth of the char height. Families are
 * looked up whole, so hand in a stored run property and not one prepared for drawing, which lists fallbacks.
 */
export const LineSpaceHelper = {
  /** Line height in font sizes. */
  GetLineSpacing(fontFamily: string): number {
    return lineHeightRatio(fontFamily)
  },

  /** Px that the line spacing adds to a line. */
  CalcRenderLineSpace({ FontSize, FontFamily }: Pick<RunProperty, 'FontSize' | 'FontFamily'>, lineSpacing: number) {
    return (FontSize * lineHeightRatio(FontFamily || 'Arial') * (lineSpacing - 1)) / 10
  },

  /** The line spacing whose lines stand `pitch` px apart. */
  GetRenderLineSpaceUnit(fontFamily: string, fontSize: number, pitch: number): number {
    return (10 * pitch) / (fontSize * lineHeightRatio(fontFamily)) - 9
  },
}
