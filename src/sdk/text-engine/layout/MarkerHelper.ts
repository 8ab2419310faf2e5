/*
 * Turns a list marker into something measured and drawn. BuildMarkerCharVisual is the way in: it
 * has BuildMarkerTextCharVisual measure the marker through measureMarker, then gives the result
 * the line height of the paragraph and a div that shows it. Text can run in lines or in columns,
 * and in columns a marker is either turned by a quarter or left upright, which decides the box,
 * the line height and the transform. The object also passes on what markerStyles exports, so
 * callers find styles and numbers in the same place.
 */
import type { CharInfo } from '../fonts/CharInfo'
import type { CharMeasurer } from '../fonts/CharMeasurer'
import { createElement } from '../drawing/pageElements'
import { cssFontFamily } from '../fonts/cssFontFamily'
import { VirtualLayer } from '../fonts/VirtualLayer'
import { TextChar, type Char } from '../text/chars'
import { EditorDefaults } from '../values/constants'
import { Rect } from '../values/geometry'
import type { MarkerProperty } from '../values/MarkerProperty'
import type { RunProperty } from '../values/RunProperty'
import { MarkerCharVisual, TextCharVisual } from './lineRecords'
import * as markerStyles from './markerStyles'

const { getVisualFontFamily, IsMarkerStringNeedRotation } = markerStyles

/** All about list markers: styles, numbers, margins and how they look. */
export const MarkerHelper = {
  ...markerStyles,

  OriginalMarkerOpacity: 1,
  /** An empty paragraph that holds the caret. */
  HalfMarkerOpacity: 0.5,
  HiddenMarkerOpacity: 0,

  /** Without an element. In columns the sides of its box are swapped. */
  BuildMarkerTextCharVisual(
    runProperty: RunProperty,
    char: TextChar,
    isVertical = false,
    measurer?: CharMeasurer,
  ): TextCharVisual {
    const { Size, BaseLine, TopLine, ItalicBounds } = measureMarker(runProperty, char, measurer)
    const visual = new TextCharVisual()
    visual.Text = char.TextCharObject
    visual.BaseLine = BaseLine
    visual.TopLine = TopLine
    visual.ItalicBounds = ItalicBounds!
    // Size is that of the char read upright: one of 12 by 20 px gets a box 20 wide and 12 high in
    // columns.
    visual.Bounds = isVertical ? Rect.of(0, 0, Size.Height, Size.Width) : Rect.of(0, 0, Size.Width, Size.Height)
    visual.IsNeedRotation = IsMarkerStringNeedRotation(visual.Text, isVertical)
    visual.RunProperty = runProperty
    return visual
  },

  /** `lineHeight` is that of the paragraph's own text. Embedded elements are no markers. */
  BuildMarkerCharVisual(
    runProperty: RunProperty,
    { AutoNumber }: MarkerProperty,
    char: Char,
    lineHeight: number,
    isVertical = false,
    measurer?: CharMeasurer,
  ): MarkerCharVisual | null {
    if (!(char instanceof TextChar)) return null

    const text = this.BuildMarkerTextCharVisual(runProperty, char, isVertical, measurer)
    const { Width, Height } = text.Bounds
    const visual = new MarkerCharVisual()
    visual.Text = text.Text
    visual.BaseLine = text.BaseLine
    visual.TopLine = text.TopLine
    visual.ItalicBounds = text.ItalicBounds
    visual.IsNeedRotation = text.IsNeedRotation
    // The visual gets a clone of its own, while the text visual above holds the caller's record.
    visual.RunProperty = runProperty.Clone()
    // Along the text the box keeps the marker's own length, across it takes the line height. An
    // upright marker in columns keeps its measured box on both sides.
    if (!isVertical) visual.Bounds = Rect.of(0, 0, Width, lineHeight)
    else if (text.IsNeedRotation) visual.Bounds = Rect.of(0, 0, lineHeight, Height)
    else visual.Bounds = Rect.of(0, 0, Width, Height)

    const { FontFamily, FontSize, FontWeight, FontStyle, Foreground, Opacity } = runProperty
    const element = createElement('div', {
      display: 'inline-block',
      position: 'absolute',
      left: '0px',
      top: '0px',
      'white-space': 'pre',
      'font-family': cssFontFamily(getVisualFontFamily(FontFamily)),
      // A bullet looks the same whatever the text after it does.
      ...(AutoNumber && { 'font-weight': FontWeight, 'font-style': FontStyle }),
      'font-size': `${FontSize}px`,
      color: Foreground.Type === 'ColorBrush' ? Foreground.Color : EditorDefaults.DefaultBrush,
      opacity: Opacity,
      'line-height': `${isVertical && !text.IsNeedRotation ? Height : lineHeight}px`,
      width: `${visual.Bounds.Width}px`,
      ...(text.IsNeedRotation && {
        transform: `rotate(90deg) translateY(-${lineHeight}px)`,
        'transform-origin': '0px 0px',
      }),
    })
    // Set as text, so a marker is never read as markup.
    element.textContent = text.Text
    visual.CharView = element
    visual.CharViewElement = element
    return visual
  },
}

/** As high as its own font has it, and as wide as the one that is drawn. */
function measureMarker(runProperty: RunProperty, char: TextChar, measurer?: CharMeasurer): CharInfo {
  const charInfo = VirtualLayer.BuildCharInfoEx(runProperty, char, measurer)
  const visualFont = getVisualFontFamily(runProperty.FontFamily)
  if (visualFont !== runProperty.FontFamily) {
    // Only the clone gets the drawn family; the caller's formatting keeps its own.
    const drawn = Object.assign(runProperty.Clone(), { FontFamily: visualFont })
    // Height and baselines stay those of the paragraph's font, so the marker lines up with the
    // text beside it.
    charInfo.Size.Width = VirtualLayer.BuildCharInfoEx(drawn, char, measurer).Size.Width
  }
  return charInfo
}
