import { colorBrushCreator } from '../model/brushes'
import { fontFamilyCreator } from '../save-info/text/FontFamilyParser'
import type { SizeToContent } from '../text-engine/values/enums'
import { horizontalAlignMap, markerStyleMap, textVerticalAlignmentMap } from './formatting/textPropertyMaps'
import type { RichText, TextLine, TextRun } from './RichText'

/** How a text's box follows its content. */
export enum SizeToContentForText {
  Manual,
  Width,
  Height,
  WidthAndHeight,
}

export interface NewRichText {
  text?: string
  fontSize?: number
  fontFamily?: string
  /** CSS colours. */
  foreground?: string
  background?: string
  opacity?: number
  bold?: boolean
  italic?: boolean
  lineSpace?: number
  /** Index of Left, Right, Center. */
  align?: number
  markerStyle?: number
  /** Index of Top, Center, Bottom, Stretch. */
  verticalTextAlignment?: number
  sizeToContent?: SizeToContentForText
}

export function textRunSaveInfoCreator(options: NewRichText): TextRun {
  return {
    _type: 'TextRun',
    opacity: options.opacity ?? 1,
    foreground: colorBrushCreator(options.foreground ?? 'rgba(0,0,0,1)'),
    background: colorBrushCreator(options.background ?? 'rgba(0,0,0,0)'),
    fontSize: options.fontSize ?? 30,
    fontFamily: fontFamilyCreator(options.fontFamily ?? 'Arial'),
    fontWeight: options.bold ? 'Bold' : 'Normal',
    fontStyle: options.italic ? 'Italic' : 'Normal',
    textEffects: [],
    fontVariants: 'Normal',
    _unknownTextEffects: [],
    text: options.text ?? '',
  }
}

/** One paragraph. */
export function textLineSaveInfoCreator(options: NewRichText): TextLine {
  return {
    _type: 'TextLine',
    lineSpacing: options.lineSpace ?? 1,
    textAlignment: horizontalAlignMap[options.align ?? 0],
    indent: 0,
    indentType: 'Hanging',
    marginLeft: 0,
    spaceBefore: 0,
    spaceAfter: 0,
    indentLevel: 0,
    direction: 'LeftToRight',
    textMarker: markerStyleMap[options.markerStyle ?? 0],
    defaultRunProperty: textRunSaveInfoCreator({ ...options, text: '' }),
    textRuns: options.text ? [textRunSaveInfoCreator(options)] : [],
    lines: [],
  }
}

/** Line ends of all kinds, also those that were written out as a backslash and a letter. */
const lineEnd = /\\r\\n|\r\n|\\r|\\n|\r|\n/

/** The record of a plain text in one look. Every paragraph but the last keeps its line end. */
export function richTextSaveInfoCreator(options: NewRichText): RichText {
  const text = options.text ?? ''
  const paragraphs = text.split(lineEnd)
  return {
    _type: 'RichText',
    verticalTextAlignment: textVerticalAlignmentMap[options.verticalTextAlignment ?? 0],
    sizeToContent: SizeToContentForText[options.sizeToContent ?? SizeToContentForText.Manual] as SizeToContent,
    arrangingType: 'Horizontal',
    textLines: paragraphs.map((paragraph, index) =>
      textLineSaveInfoCreator({ ...options, text: index < paragraphs.length - 1 ? `${paragraph}\r\n` : paragraph }),
    ),
    text,
  }
}
