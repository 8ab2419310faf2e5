import { memoize } from 'lodash-es'
import {
  GetAutoNumberTypeByChar,
  GetCharMarginLeftAndIndentByFontSize,
  GetMarkerSaveInfo,
  GetNumberMarginLeftAndIndentByFontSize,
} from '../layout/markerStyles'
import { SaveInfoConverter } from '../saving/SaveInfoConverter'
import { MarkerSaveInfo, ParagraphSaveInfo, RichTextSaveInfo, RunSaveInfo } from '../saving/saveRecords'
import { ColorBrush } from '../values/brushes'
import { EditorDefaults, indentOfLevel, LayoutConstants } from '../values/constants'
import type { MarkerStyle } from '../values/enums'
import type { HtmlDraft, MarkerDraft, ParagraphDraft, RunDraft } from './HtmlPasteParser'

/** Px, of text that sets no size. */
const defaultFontSize = 16
const pxPerPoint = 4 / 3
const keywords = ['initial', 'inherit', 'unset', 'revert', 'auto']

const markerStyles: Record<string, MarkerStyle> = {
  decimal: 'Decimal',
  'upper-roman': 'Decimal',
  'lower-roman': 'Decimal',
  disc: 'Circle',
  'upper-alpha': 'UpperLatin',
  'lower-alpha': 'LowerLatin',
}

/** Null for a text of white space only. */
export function ToRichTextSaveInfo(draft?: HtmlDraft | null): RichTextSaveInfo | null {
  if (!draft) return null
  const richText = new RichTextSaveInfo()
  richText.sizeToContent = 'Height'
  richText.textLines = draft.textLines.map(toParagraph)
  richText.text = richText.textLines.flatMap(({ textRuns }) => textRuns.map((run) => run.text)).join('')
  return richText.text.trim() ? richText : null
}

function toParagraph({ marker, textRuns }: ParagraphDraft): ParagraphSaveInfo {
  const paragraph = new ParagraphSaveInfo()
  const runs = textRuns.map(toRun)
  paragraph.defaultRunProperty = Object.assign(new RunSaveInfo(), runs[0], { text: '' })
  paragraph.textRuns = runs.filter((run) => run.text)
  if (marker) setMarker(paragraph, marker)
  return paragraph
}

function setMarker(paragraph: ParagraphSaveInfo, { listStyleType, textRun, level = 0 }: MarkerDraft) {
  if (listStyleType) {
    paragraph.textMarker = markerStyles[listStyleType] ?? 'Circle'
    paragraph.textMarkerStyle = GetMarkerSaveInfo(paragraph.defaultRunProperty, paragraph.textMarker)
  } else if (textRun) {
    paragraph.textMarkerStyle = toMarker(textRun)
    paragraph.textMarker = SaveInfoConverter.ToMarkerStyleByMarkerSaveInfo(paragraph.textMarkerStyle)
  }
  if (!paragraph.textMarkerStyle) return

  const points = paragraph.defaultRunProperty.fontSize * EditorDefaults.PxToPound
  const { marginLeft, indent } = paragraph.textMarkerStyle.autoNumber
    ? GetNumberMarginLeftAndIndentByFontSize(points)
    : GetCharMarginLeftAndIndentByFontSize(points)
  paragraph.indentLevel = Math.min(level, LayoutConstants.MaxIndentLevel)
  paragraph.marginLeft += marginLeft + indentOfLevel(paragraph.indentLevel)
  paragraph.indent -= indent
}

function toMarker(run: RunDraft): MarkerSaveInfo {
  const marker = new MarkerSaveInfo()
  marker.fontFamily = fontFamily(run.fontFamily)
  marker.fontSize = fontSize(run.fontSize)
  marker.char = run.text
  const autoNumberType = GetAutoNumberTypeByChar(run.text)
  if (autoNumberType) marker.autoNumber = { autoNumberType, startAt: 1 }
  return marker
}

function toRun(draft: RunDraft): RunSaveInfo {
  const run = new RunSaveInfo()
  const { fontVariant } = draft
  run.text = draft.text
  const colour = draft.color && toPlainColour(draft.color)
  if (colour) run.foreground = new ColorBrush(colour)
  if (draft.fontFamily) run.fontFamily = fontFamily(draft.fontFamily)
  run.fontStyle = draft.fontStyle === 'italic' ? 'Italic' : 'Normal'
  run.fontWeight = draft.fontWeight === 'bold' || Number(draft.fontWeight) >= 700 ? 'Bold' : 'Normal'
  if (fontVariant) run.fontVariants = fontVariant === 'superscript' ? 'Superscript' : 'Subscript'
  // The engine draws a script at half of its run's size.
  run.fontSize = fontSize(draft.fontSize, fontVariant && draft.isTrueFontSize ? 2 : 1)
  run.underline = draft.textDecoration === 'underline' ? 'Underline' : 'None'
  return run
}

/** Px. Other units than pt and px read as the default. */
function fontSize(value = '', factor = 1): number {
  const unit = value.includes('pt') ? pxPerPoint : value.includes('px') ? 1 : 0
  return Math.round(Number.parseFloat(value) * factor * unit) || defaultFontSize
}

function fontFamily(value = ''): string {
  const family = value.replaceAll('"', '').split(',', 1)[0]
  return !family || keywords.includes(family) ? EditorDefaults.DefaultFontFamily : family
}

/** Files hold colours as red, green and blue. Letters without a colour were filled in another way, and show the default. */
const toPlainColour = memoize((colour: string): string | undefined => {
  if (/^(?:#|rgb\()/.test(colour)) return colour
  const context = document.createElement('canvas').getContext('2d')!
  context.fillStyle = colour
  context.fillRect(0, 0, 1, 1)
  const [red, green, blue, alpha] = context.getImageData(0, 0, 1, 1).data
  if (alpha === 255) return `rgb(${red}, ${green}, ${blue})`
  return alpha ? `rgba(${red}, ${green}, ${blue}, ${(alpha / 255).toFixed(2)})` : undefined
})
