import type { CharMeasurer } from './CharMeasurer'
import type { TextChar } from '../text/chars'
import { TextUtil } from '../text/TextUtil'
import { EditorDefaults, LayoutConstants } from '../values/constants'
import { Rect, Size } from '../values/geometry'
import type { RunProperty } from '../values/RunProperty'
import { CharInfo } from './CharInfo'
import { cssFontFamily } from './cssFontFamily'
import { getMeasuredText } from './ideographs'
import { isJoining } from './joiningChars'
import { pageMeasurer } from './pageMeasurer'

type FontFields = Pick<RunProperty, 'FontFamily' | 'FontWeight' | 'FontSize'> & Partial<Pick<RunProperty, 'FontStyle'>>

/** Fonts that the page draws without measuring them itself. */
const specialFontFamilies = [
  'pack://application:,,,/Vellorax.Resources;component/Data/#DravoEnglishHandwriting',
  'Brush Script MT',
]

/**
 * Letters, digits and plain punctuation look the same beside any neighbour. Quotes, dashes and symbols may come from
 * another font there, or join.
 */
const standsAlone = /^[ -~À-ÖØ-öø-ɏ\u3000-\u3002〈-】ぁ-ヿ㐀-䶿一-鿿가-힣！-～]$/

/** Measures chars for the layout. */
export const VirtualLayer = {
  getMinimumFontSize(measurer: CharMeasurer = pageMeasurer): number {
    return measurer.minimumFontSize
  },

  /** Italic unless told otherwise: an upright glyph fits into the room of its slanted form, so toggling the style moves nothing. */
  buildFontInfo({ FontFamily, FontWeight, FontSize }: FontFields, style: 'italic' | 'normal' = 'italic'): string {
    return `${style} ${FontWeight === 'Bold' ? 'bold ' : ''}${FontSize}px ${cssFontFamily(FontFamily)}`
  },

  adaptSpecialFontFamily(families: string): string {
    return specialFontFamilies.some((special) => families.startsWith(special)) ? 'Arial' : families
  },

  /** Heights come from the metric tables, so that a text is as high on machines that lack its font. */
  getOrBuildCharEx(runProperty: FontFields, text: string, measurer: CharMeasurer = pageMeasurer) {
    const minimumFontSize = this.getMinimumFontSize(measurer)
    TextUtil.setMinimumFontSize(minimumFontSize)
    const FontSize = Math.max(minimumFontSize, runProperty.FontSize)
    const FontFamily = this.adaptSpecialFontFamily(runProperty.FontFamily)
    const font = { FontFamily, FontWeight: runProperty.FontWeight, FontSize }
    const cssFont = this.buildFontInfo(font)
    // How far a slanted glyph leans out of its box is its own.
    const isSlanted = runProperty.FontStyle === 'Italic'
    const measured = isSlanted ? text : getMeasuredText(text, cssFont, FontSize, measurer)
    const { width, ascent, right = width } = measurer.measure(cssFont, measured)
    const isDrawn = FontFamily === runProperty.FontFamily

    const Height = TextUtil.GetTextCharHeight(runProperty)
    const Baseline = ascent || TextUtil.GetFontBaseline(runProperty)
    const isTab = text === EditorDefaults.Tab
    const tabWidth = FontSize * LayoutConstants.TabWidth
    return {
      TopLine: Height - Baseline,
      Baseline,
      Width: isTab ? tabWidth : width,
      Height,
      ItalicWidth: isTab ? tabWidth : right,
      ExtraRoom:
        isDrawn && standsAlone.test(text)
          ? width - measurer.measure(this.buildFontInfo(font, 'normal'), measured).width
          : undefined,
    }
  },

  /** For horizontal text. */
  BuildCharInfoEx(runProperty: FontFields, char: TextChar, measurer: CharMeasurer = pageMeasurer): CharInfo {
    const { Width, Height, ItalicWidth, Baseline, TopLine, ExtraRoom } = this.getOrBuildCharEx(
      runProperty,
      char.TextCharObject,
      measurer,
    )
    const charInfo = new CharInfo(new Size(Width, Height))
    charInfo.HorizontalBounds = Rect.of(0, 0, Width, Height)
    charInfo.ItalicBounds = Rect.of(0, 0, ItalicWidth, Height)
    charInfo.ExtraRoom = ExtraRoom
    charInfo.IsJoining = isJoining(char.TextCharObject)
    charInfo.BaseLine = Baseline
    charInfo.TopLine = TopLine
    return charInfo
  },
}
