/*
 * Translates formatting, markers, paragraphs and text between the engine's property objects and
 * plain records. Saving copies one object at a time and leaves it to the caller to put a document
 * together. Loading starts at `ToRichTextSaveInfoToProperty`, which walks the paragraphs and fills
 * two lists in step: one formatting for each char. The methods reach each other through `this`, so
 * they must be called on the object and not be passed on detached.
 */
import { GetMarkerProperty, GetMarkFontFamilyByChar, MarkerCharDic } from '../layout/markerStyles'
import { ExtensionChar, TextChar, type Char } from '../text/chars'
import { TextUtil } from '../text/TextUtil'
import { ColorBrush, LinearGradientBrush, type Brush, type BrushRecord } from '../values/brushes'
import { List } from '../values/collections'
import type { AutoNumberType, MarkerStyle } from '../values/enums'
import { Point, Size } from '../values/geometry'
import { AutoNumberProperty, MarkerProperty } from '../values/MarkerProperty'
import { PreHandleNewLineByString } from '../values/paragraphHelpers'
import { ParagraphProperty } from '../values/ParagraphProperty'
import { LineProperty, RichTextProperty } from '../values/RichTextProperty'
import { copyDashStyle, RunProperty } from '../values/RunProperty'
import { EffectArgsCollection, SaveInfoManager, type EffectSaveInfo } from '../values/textEffects'
import {
  AutoNumberSaveInfo,
  LineSaveInfo,
  MarkerSaveInfo,
  ParagraphSaveInfo,
  RunSaveInfo,
  type ExtCharSaveInfo,
  type RichTextSaveInfo,
} from './saveRecords'

/**
 * Finds the class of a stored effect by the names of its fields, see `ToEffectArgsCollection`.
 */
const effectClasses = new SaveInfoManager()

/**
 * Only these numberings have a preset. Any other type ends up as "None" in
 * `GetMarkerStyleByAutoNumber`.
 */
const stylesOfNumberings: Partial<Record<AutoNumberType, MarkerStyle>> = {
  AlphaLcPeriod: 'LowerLatin',
  AlphaUcPeriod: 'UpperLatin',
  ArabicPeriod: 'Decimal',
  ArabicParenBoth: 'Decimal1',
  CircleNumDbPlain: 'Decimal2',
}

/** Elements that an embedded char may be shown by: the name comes from stored and pasted data. */
const embeddableElements = ['div', 'span']

/** Between the engine's properties and the records that are saved. A record of the wrong form fails. */
export const SaveInfoConverter = {
  ToRunPropertyToSaveInfo(property: RunProperty): RunSaveInfo {
    const record = new RunSaveInfo()
    record.fontSize = property.FontSize
    record.fontStyle = property.FontStyle
    record.fontWeight = property.FontWeight
    record.fontFamily = property.FontFamily
    record.fontVariants = property.FontVariants
    record.background = property.Background
    record.foreground = property.Foreground
    record.opacity = property.Opacity
    record.hyperlink = property.Hyperlink ?? null
    record.underlineBrush = property.UnderlineBrush ?? null
    record.underline = property.Underline
    record.textEffects = property.EffectsArgs.ToEffectSaveInfoList()
    record.isHyperlinkHit = property.IsHyperlinkHit
    // Copied, so that the record doesn't share the property's dash style.
    record.underlineDashStyle = copyDashStyle(property.UnderlineDashStyle)
    return record
  },

  /** The caller adds runs and lines, and moves the sign of `indent` into `indentType`. */
  ToParagraphPropertyToSaveInfo(property: ParagraphProperty): ParagraphSaveInfo {
    const record = new ParagraphSaveInfo()
    record.marginLeft = property.MarginLeft
    record.indent = property.Indent
    record.textMarkerStyle = this.ToMarkerSaveInfo(property.MarkerProperty, property.DefaultRunProperty)
    record.lineSpacing = property.LineSpacing
    record.textAlignment = property.TextAlignment
    record.defaultRunProperty = this.ToRunPropertyToSaveInfo(property.DefaultRunProperty)
    record.spaceBefore = property.ParagraphBefore
    record.spaceAfter = property.ParagraphAfter
    // The marker is stored twice: in full as `textMarkerStyle` and here as the name of its preset.
    // Loading falls back on the name when there is no full one.
    record.textMarker = this.ToMarkerStyle(property.MarkerProperty)
    record.indentLevel = property.IndentLevel
    record.fixedLineSpacing = property.FixedLineSpacing
    return record
  },

  ToMarkerSaveInfo(marker: MarkerProperty | null, runProperty: RunProperty): MarkerSaveInfo | null {
    // A marker without content is stored as null, just like none, and therefore loads as none.
    if (!marker || marker.IsEmpty()) return null
    const record = new MarkerSaveInfo()
    record.autoNumber = this.ToAutoNumberSaveInfo(marker.AutoNumber)
    record.char = marker.MarkerChar?.TextCharObject ?? null
    // "Wingdings2" becomes "Wingdings 2". Plain "Wingdings" and names that already have the space
    // stay as they are. `engineFontName` does the reverse on loading.
    record.fontFamily = (marker.FontFamily ?? '').replace(/^Wingdings(?=\d$)/, 'Wingdings ')
    // The size comes from the paragraph's default run, as the marker has none of its own here.
    // `ToMarkerProperty` does not read it back.
    record.fontSize = runProperty.FontSize
    return record
  },

  ToAutoNumberSaveInfo(property?: AutoNumberProperty | null): AutoNumberSaveInfo | null {
    if (!property) return null
    const record = new AutoNumberSaveInfo()
    record.autoNumberType = property.AutoNumberType
    record.startAt = property.StartAt
    return record
  },

  ToLinePropertyToSaveInfo(line: LineProperty): LineSaveInfo {
    const record = new LineSaveInfo()
    record.length = line.Length
    record.startOffset = line.ParagraphOffset
    return record
  },

  /** "None" also for a marker that matches no preset. */
  ToMarkerStyle(marker?: MarkerProperty | null): MarkerStyle {
    if (!marker || marker.IsEmpty()) return 'None'
    // The bullet goes first: the numbering is looked at only if the char is no preset bullet.
    return (
      bulletStyle(marker.MarkerChar?.TextCharObject) ??
      this.GetMarkerStyleByAutoNumber(marker.AutoNumber?.AutoNumberType)
    )
  },

  GetMarkerStyleByAutoNumber(type?: AutoNumberType): MarkerStyle {
    return (type && stylesOfNumberings[type]) ?? 'None'
  },

  /** A bullet counts only in its own font. */
  ToMarkerStyleByMarkerSaveInfo(record?: MarkerSaveInfo | null): MarkerStyle {
    if (!record?.char) return 'None'
    // The stored font name is brought to the engine's spelling before it is compared.
    const isInOwnFont = GetMarkFontFamilyByChar(record.char) === engineFontName(record.fontFamily)
    return (
      (isInOwnFont ? bulletStyle(record.char) : undefined) ??
      this.GetMarkerStyleByAutoNumber(record.autoNumber?.autoNumberType)
    )
  },

  /** Normalises newlines within the record: hand in a copy of anything that others hold. */
  ToRichTextSaveInfoToProperty<Record extends RichTextSaveInfo | null | undefined>(
    record: Record,
  ): Record extends RichTextSaveInfo ? RichTextProperty : RichTextProperty | null {
    // TypeScript doesn't narrow a conditional return type by a check on the argument, so both
    // returns are cast to it.
    type Result = Record extends RichTextSaveInfo ? RichTextProperty : RichTextProperty | null
    if (!record) return null as Result

    // Writes to the record that was handed in. `ParseRichText` does the same to its runs.
    record.text = PreHandleNewLineByString(record.text)
    const richText = new RichTextProperty()
    record.textLines.forEach((paragraph, index) => {
      richText.ParagraphProperties.push(this.ToParagraphSaveInfoToProperty(paragraph))
      // Stored lines are filed under the index of their paragraph. One without stored lines gets
      // no entry at all, rather than an empty list.
      if (paragraph.lines.length) {
        const lines = paragraph.lines.map((line) => this.ToLineSaveInfoToProperty(line))
        richText.ParagraphLineInfo.set(index, new List(lines))
      }
      if (paragraph.textRuns?.length) {
        // Both lists are equally long and are added together. That keeps char n and formatting n a
        // pair across all paragraphs, including those that have no runs and add nothing.
        const [runProperties, chars] = this.ParseRichText(paragraph)
        richText.RunProperties.pushRange(runProperties)
        richText.CharObjects.pushRange(chars)
      }
    })
    richText.ArrangingType = record.arrangingType
    richText.SizeToContent = record.sizeToContent
    richText.VerticalAlignment = record.textVerticalAlignment
    return richText as Result
  },

  ToParagraphSaveInfoToProperty(record: ParagraphSaveInfo): ParagraphProperty {
    const property = new ParagraphProperty()
    // Must come before the marker, since a preset marker is made from this formatting.
    property.DefaultRunProperty = this.ToRunSaveInfoToProperty(record.defaultRunProperty)
    property.MarkerProperty = this.ToMarkerProperty(record.textMarkerStyle)
    // The preset's name counts only if no full marker was stored.
    if (!property.MarkerProperty && record.textMarker !== 'None') {
      property.MarkerProperty = GetMarkerProperty(property.DefaultRunProperty, record.textMarker)
    }
    property.MarginLeft = record.marginLeft
    // The engine has one signed number where the record has a size and a type: a hanging indent of
    // 20 becomes -20.
    property.Indent = record.indentType === 'Hanging' ? -record.indent : record.indent
    property.LineSpacing = record.lineSpacing
    property.TextAlignment = record.textAlignment
    property.ParagraphBefore = record.spaceBefore
    property.ParagraphAfter = record.spaceAfter
    property.IndentLevel = record.indentLevel
    property.FixedLineSpacing = record.fixedLineSpacing
    return property
  },

  ToMarkerProperty(record?: MarkerSaveInfo | null): MarkerProperty | null {
    if (!record) return null
    const marker = new MarkerProperty()
    marker.AutoNumber = this.ToAutoNumberProperty(record.autoNumber)
    // A record without a char belongs to a numbering or to no bullet, and gets null instead of a
    // char without text.
    marker.MarkerChar = record.char ? new TextChar(record.char) : null
    marker.FontFamily = engineFontName(record.fontFamily)
    return marker
  },

  ToAutoNumberProperty(record?: AutoNumberSaveInfo | null): AutoNumberProperty | null {
    if (!record) return null
    const property = new AutoNumberProperty()
    property.AutoNumberType = record.autoNumberType
    property.StartAt = record.startAt
    return property
  },

  ToRunSaveInfoToProperty(record: RunSaveInfo): RunProperty {
    // Checked before anything else is built. A missing foreground, an image brush or an unknown
    // type throws, and since nothing here catches it, the whole text fails to load.
    const foreground = this.ToForegroundBrush(record.foreground)
    if (!foreground) throw new Error('A run needs a foreground that is a colour or a gradient.')

    const property = new RunProperty()
    property.FontSize = record.fontSize
    property.FontStyle = record.fontStyle
    property.FontWeight = record.fontWeight
    property.FontFamily = record.fontFamily
    property.FontVariants = record.fontVariants
    property.Background = record.background
    property.Foreground = foreground
    property.Opacity = record.opacity
    property.UnderlineDashStyle = record.underlineDashStyle
    property.UnderlineBrush = record.underlineBrush
    property.Hyperlink = record.hyperlink || ''
    // Records may lack this field, which then means false.
    property.IsHyperlinkHit = record.isHyperlinkHit ?? false
    property.Underline = record.underline
    property.EffectsArgs = this.ToEffectArgsCollection(record.textEffects)
    return property
  },

  ToLineSaveInfoToProperty(record: LineSaveInfo): LineProperty {
    const line = new LineProperty()
    line.Length = record.length
    line.ParagraphOffset = record.startOffset
    return line
  },

  /** Text is never filled with a picture: an image brush gives null. */
  ToForegroundBrush(brush?: Brush | BrushRecord | null): ColorBrush | LinearGradientBrush | null {
    // Brushes that are already instances are returned as the same object. Plain records, such as
    // those parsed from JSON, are told apart by `Type` and rebuilt below.
    if (this.IsValidBrush(brush)) return brush
    if (brush?.Type === 'ColorBrush') return new ColorBrush(brush.Color)
    // `Opacity` stands behind the spread so that 1 replaces whatever the record holds.
    if (brush?.Type === 'LinearGradientBrush') return new LinearGradientBrush({ ...brush, Opacity: 1 })
    return null
  },

  IsValidBrush(brush: unknown): brush is ColorBrush | LinearGradientBrush {
    return brush instanceof ColorBrush || brush instanceof LinearGradientBrush
  },

  ToEffectArgsCollection(records?: EffectSaveInfo[] | null): EffectArgsCollection {
    const effects = new EffectArgsCollection()
    for (const record of records ?? []) {
      // A record doesn't name its kind, so its field names are joined with commas and looked up:
      // fields a and b give "a,b". The order of the fields is part of that key. Of two effects of
      // one type, the first is kept.
      const EffectClass = effectClasses.getValue(Object.keys(record).join())
      const effect = new EffectClass(record as never).ToEffectArgs()
      // A run has one of a kind.
      if (!effects.ContainsType(effect.Type)) effects.Add(effect)
    }
    return effects
  },

  /** The chars of a paragraph, and for each the formatting of its run. */
  ParseRichText({ textRuns }: ParagraphSaveInfo): [runProperties: List<RunProperty>, chars: List<Char>] {
    const runProperties = new List<RunProperty>()
    const chars = new List<Char>()
    // Counts by index because it looks at the next run and may take it out of the list, which
    // shortens `textRuns` while the loop runs.
    for (let index = 0; index < textRuns.length; index++) {
      const run = textRuns[index]
      // A run with extensions stands for embedded elements. Each of them becomes one char, and the
      // run's text is not split into chars but kept on each as `RawText`.
      if (run.extensions?.length) {
        for (const extension of run.extensions) {
          const char = this.createExtChar(extension)
          char.RawText = run.text
          char.RawData = extension.rawData
          // Each embedded char gets a formatting object of its own, whereas the chars of a text
          // run share one.
          runProperties.push(this.ToRunSaveInfoToProperty(run))
          chars.push(char)
        }
      } else if (run.text) {
        // A newline may have been stored as two runs.
        if (run.text === '\r' && textRuns[index + 1]?.text === '\n') textRuns.splice(index + 1, 1)
        // If the run was the first half of a split newline, its other half has been removed by
        // now, so the pair isn't counted twice.
        run.text = PreHandleNewLineByString(run.text)
        this.ParseText(runProperties, chars, run, this.ToRunSaveInfoToProperty(run))
      }
    }
    return [runProperties, chars]
  },

  ParseText(runProperties: List<RunProperty>, chars: List<Char>, run: RunSaveInfo, runProperty: RunProperty) {
    const added = TextUtil.GetCharsFromText(run.text)
    // Repeats the same object once per char. The number is that of the parsed chars and not the
    // length of the string, or the two lists could get out of step.
    runProperties.pushRange(Array.from<RunProperty>({ length: added.Count }).fill(runProperty))
    chars.pushRange(added)
  },

  /** What the record doesn't say, or says in a form that can't be shown, keeps the default of a new char. */
  createExtChar(extension: ExtCharSaveInfo): ExtensionChar {
    const char = new ExtensionChar()
    const { text, size, style, type, className, logicalCenter } = extension
    if (text) char.Text = text
    // The sides are checked one by one: a width of 20 with a height of "x" gives 20 by 0.
    if (size) char.Size = new Size(pixels(size.Width), pixels(size.Height))
    if (style) char.Style = style
    // Any name other than the listed ones is ignored and the char keeps its default type.
    if (type && embeddableElements.includes(type)) char.Type = type
    if (className) char.ClassName = className
    if (logicalCenter) char.LogicalCenter = new Point(logicalCenter.X, logicalCenter.Y)
    return char
  },
}

/** The numbered symbol fonts are stored under their full names. */
const engineFontName = (family: string) => family.replace(/^Wingdings (?=\d$)/, 'Wingdings')

/**
 * Gives undefined when no preset has the char, which lets callers go on to the numbering with
 * `??`.
 */
const bulletStyle = (char?: string | null) => MarkerCharDic.firstOrDefault(({ value }) => value === char)?.key

/**
 * Stored sizes may be of any type. Strings, NaN, negative numbers and Infinity all become 0, while
 * 12.5 stays 12.5.
 */
const pixels = (value: unknown) => (typeof value === 'number' && value > 0 && value < Infinity ? value : 0)
