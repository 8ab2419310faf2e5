import { GetMarkerProperty, UpdateMarginLeftAndIndent } from '../layout/markerStyles'
import { SimpleSegment, type CharRange } from '../text/segments'
import { EditorDefaults, indentOfLevel, LayoutConstants } from '../values/constants'
import {
  PropertyType,
  type ArrangingType,
  type FontStyle,
  type FontVariants,
  type FontWeight,
  type MarkerStyle,
  type RunUnderline,
  type TextAlignment,
  type VerticalAlignment,
} from '../values/enums'
import type { RunProperty, UnderlineDashStyle } from '../values/RunProperty'
import {
  EffectArgsCollection,
  type EffectArgs,
  type PerspectiveEffectArgs,
  type ReflectionEffectArgs,
  type ShadowEffectArgs,
} from '../values/textEffects'
import { DocumentFormatting, setForeground, type RunPropertyChange } from './DocumentFormatting'

/**
 * What toolbars, panels and hotkeys do to text: each command is one undo step. Without a range it works on the
 * selection, or on what will be typed next; in a text that is not being edited, on all of it.
 */
export abstract class StyleCommands extends DocumentFormatting {
  /** Px. */
  SetFontSize(fontSize: number, range?: CharRange | null) {
    this.changeRange(range, PropertyType.FontSize, (run) => (run.FontSize = fontSize))
  }

  /** Runs that would leave the allowed sizes stay as they are. */
  SetFontSizeByStep(step: number = LayoutConstants.FontSizeChangeStep, range?: CharRange | null) {
    const { PxToPound, MinFontSize, MaxFontSize } = EditorDefaults
    this.changeRange(range, PropertyType.FontSize, (run) => {
      const points = Math.round((run.FontSize + step) * PxToPound)
      if (points >= MinFontSize && points <= MaxFontSize) run.FontSize += step
    })
  }

  SetFontFamily(fontFamily: string, range?: CharRange | null) {
    this.changeRange(range, PropertyType.FontFamily, (run) => (run.FontFamily = fontFamily))
  }

  SetForeground(colour: string, range?: CharRange | null) {
    this.changeRange(range, PropertyType.Foreground, (run) => setForeground(run, colour))
  }

  SetFontWeight(fontWeight: FontWeight, range?: CharRange | null) {
    this.changeRange(range, PropertyType.FontWeight, (run) => (run.FontWeight = fontWeight))
  }

  // Reported as a change of weight, as the next one and the line spacing are: listeners know that one.
  SetFontStyle(fontStyle: FontStyle, range?: CharRange | null) {
    this.changeRange(range, PropertyType.FontWeight, (run) => (run.FontStyle = fontStyle))
  }

  SetFontVariants(fontVariants: FontVariants, range?: CharRange | null) {
    this.changeRange(range, PropertyType.FontWeight, (run) => (run.FontVariants = fontVariants))
  }

  SetOpacity(opacity: number, range?: CharRange | null) {
    this.changeRange(range, PropertyType.Opacity, (run) => (run.Opacity = opacity))
  }

  SetUnderline(underline: RunUnderline, range?: CharRange | null) {
    this.changeRange(range, PropertyType.TextDecoration, (run) => (run.Underline = underline))
  }

  /** Without a brush the underline goes. */
  SetUnderlineStyle(
    { brush, dashStyle }: { brush?: string | null; dashStyle?: UnderlineDashStyle | null },
    range: CharRange,
  ) {
    if (!range.length) return
    this.changeRange(range, PropertyType.TextDecoration, (run) => {
      run.Underline = brush ? 'Underline' : 'None'
      run.UnderlineBrush = brush ?? ''
      if (dashStyle || !brush) run.UnderlineDashStyle = brush ? dashStyle : undefined
    })
  }

  /** Off when all of the text has exactly these effects. */
  ToggleTextEffects(effects: EffectArgsCollection) {
    const segment = this.GetPropertySetSegment()
    const runs = segment.Length ? this.GetRunPropertiesBySegment(segment) : [this.PropertyManager.CurrentRunProperty]
    const isOn = [...runs].every((run) => run.EffectsArgs.Equals(effects))
    this.SetRunProperty(
      (run) => (run.EffectsArgs = isOn ? new EffectArgsCollection() : effects.Clone()),
      segment,
      PropertyType.EffectsArgs,
    )
  }

  /** A drop shadow and a perspective take each other's place. Nothing removes the one that is there. */
  ModifyShadow(shadow?: ShadowEffectArgs | PerspectiveEffectArgs | null, segment = this.GetPropertySetSegment()) {
    this.ModifyEffectParameters((effects) => {
      const old = findEffect(effects, 'Shadow') ?? findEffect(effects, 'Perspective')
      return replaceEffect(effects, old, shadow)
    }, segment)
  }

  ModifyReflection(reflection?: ReflectionEffectArgs | null, segment = this.GetPropertySetSegment()) {
    this.ModifyEffectParameters(
      (effects) => replaceEffect(effects, findEffect(effects, 'Reflection'), reflection),
      segment,
    )
  }

  ModifyEffectParameters(
    change: (effects: EffectArgsCollection) => EffectArgsCollection,
    segment = this.GetPropertySetSegment(),
  ) {
    this.SetRunProperty((run) => (run.EffectsArgs = change(run.EffectsArgs)), segment, PropertyType.EffectsArgs)
  }

  /** The empty text removes the link. Without a selection there is nothing to link. */
  ChangeHyperlink(hyperlink: string, segment = this.GetPropertySetSegment()) {
    if (this.Selection.IsEmpty) return
    this.SetRunProperty((run) => (run.Hyperlink = hyperlink), segment, PropertyType.Hyperlink)
  }

  /** To the given formatting or the editor's own, which both lose their effects and their opacity here. */
  Reset(runProperty?: RunProperty | null) {
    const source = runProperty ?? this.PropertyManager.DefaultRunProperty
    source.EffectsArgs = new EffectArgsCollection()
    source.Opacity = 1
    this.SetRunProperty((run) => run.SetRunProperty(source), this.GetPropertySetSegment(), PropertyType.RunProperty)
  }

  SetLineSpace(lineSpacing: number, range?: CharRange | null) {
    this.SetParagraphProperty(
      (paragraph) => (paragraph.LineSpacing = lineSpacing),
      range ? segmentOf(range) : this.GetParagraphSelectedSegment(),
      PropertyType.FontWeight,
    )
  }

  SetMarker(markerStyle: MarkerStyle, range?: CharRange | null) {
    this.SetParagraphProperty(
      (paragraph) => {
        const previous = paragraph.Clone()
        paragraph.MarkerProperty = GetMarkerProperty(paragraph.DefaultRunProperty, markerStyle)
        UpdateMarginLeftAndIndent(paragraph, previous)
      },
      range ? segmentOf(range) : this.GetParagraphSelectedSegment(),
      PropertyType.MarkerStyle,
    )
  }

  IncreaseIndentation() {
    this.changeIndentLevel(1)
  }

  DecreaseIndentation() {
    this.changeIndentLevel(-1)
  }

  private changeIndentLevel(step: number) {
    this.SetParagraphProperty(
      (paragraph) => {
        paragraph.IndentLevel += step
        paragraph.MarginLeft += indentOfLevel(step)
      },
      this.GetParagraphSelectedSegment(),
      PropertyType.MarginLeft,
    )
  }

  AlignHorizontal(alignment: TextAlignment) {
    this.SetParagraphProperty(
      (paragraph) => (paragraph.TextAlignment = alignment),
      this.GetParagraphSelectedSegment(),
      PropertyType.TextAlignment,
    )
  }

  AlignLeft() {
    this.AlignHorizontal('Left')
  }

  AlignCenter() {
    this.AlignHorizontal('Center')
  }

  AlignRight() {
    this.AlignHorizontal('Right')
  }

  /** `AlignHorizontal` justifies. */
  AlignJustify(): never {
    throw new Error('Method not implemented.')
  }

  AlignVertical(alignment: VerticalAlignment) {
    this.SetDocument(() => (this.TextVerticalAlignment = alignment), PropertyType.TextVerticalAlignment)
  }

  AlignTop() {
    this.AlignVertical('Top')
  }

  AlignVerticalCenter() {
    this.AlignVertical('Center')
  }

  AlignBottom() {
    this.AlignVertical('Bottom')
  }

  SetArrangingType(arrangingType: ArrangingType) {
    this.SetDocument(() => (this.ArrangingType = arrangingType), PropertyType.ArrangingType)
  }

  private changeRange(range: CharRange | null | undefined, changedProperty: PropertyType, change: RunPropertyChange) {
    this.SetRunProperty(change, range ? segmentOf(range) : this.GetPropertySetSegment(), changedProperty)
  }
}

const segmentOf = ({ startOffset, length }: CharRange) => new SimpleSegment(startOffset, length)

const findEffect = (effects: EffectArgsCollection, type: EffectArgs['Type']) =>
  effects.AsEnumerable().firstOrDefault((effect) => effect.Type === type)

/** A run has one effect of a type at most, so one of the new effect's type goes too. */
function replaceEffect(effects: EffectArgsCollection, old?: EffectArgs | null, effect?: EffectArgs | null) {
  if (old) effects.Remove(old)
  if (effect) {
    const same = findEffect(effects, effect.Type)
    if (same) effects.Remove(same)
    effects.Add(effect.Clone())
  }
  return effects
}
