import { MarkerSaveInfo, type RunSaveInfo } from '../saving/saveRecords'
import { TextChar } from '../text/chars'
import type { CharsManager } from '../text/CharsManager'
import type { PropertyManager } from '../text/PropertyManager'
import { TextUtil } from '../text/TextUtil'
import { Dictionary } from '../values/collections'
import { EditorDefaults, indentOfLevel } from '../values/constants'
import type { AutoNumberType, MarkerStyle } from '../values/enums'
import { AutoNumberProperty, MarkerProperty } from '../values/MarkerProperty'
import type { ParagraphProperty } from '../values/ParagraphProperty'
import type { RunProperty } from '../values/RunProperty'

const bullets = {
  Rect: { glyph: 'n', font: 'Wingdings', shows: '■' },
  Box: { glyph: 'u', font: 'Wingdings3', shows: '▶' },
  Circle: { glyph: 'l', font: 'Wingdings', shows: '●' },
  Tick: { glyph: 'ü', font: 'Wingdings', shows: '√' },
  Square: { glyph: '«', font: 'Wingdings', shows: '★' },
} as const

const numberings = {
  LowerLatin: { type: 'AlphaLcPeriod', shows: 'a' },
  UpperLatin: { type: 'AlphaUcPeriod', shows: 'A' },
  Decimal: { type: 'ArabicPeriod', shows: '1' },
  Decimal1: { type: 'ArabicParenBoth', shows: '(1)' },
  Decimal2: { type: 'CircleNumDbPlain', shows: '①' },
} as const

/** The glyph of each bullet style, a letter of its symbol font. */
export const MarkerCharDic = new Dictionary<MarkerStyle, string>(
  Object.entries(bullets).map(([key, { glyph }]) => ({ key: key as MarkerStyle, value: glyph })),
)

const styleOrder = [
  'Rect',
  'Box',
  'Circle',
  'Decimal',
  'Decimal1',
  'Decimal2',
  'Tick',
  'UpperLatin',
  'Square',
  'LowerLatin',
] as const

/** What each style shows. */
export const MarkerStringDic = new Dictionary<MarkerStyle, string>(
  styleOrder.map((key) => ({ key, value: { ...bullets, ...numberings }[key].shows })),
)

const bulletOfGlyph = (char?: string | null) => Object.values(bullets).find(({ glyph }) => glyph === char)

/** The font of a bullet's glyph; empty for any other char. */
export function GetMarkFontFamilyByChar(char?: string | null): string {
  return bulletOfGlyph(char)?.font ?? ''
}

const visualFonts: Record<string, string> = {
  wingdings3: 'ORVUWingdings3,ORVUWingdings3W',
  wingdings2: 'ORVUWingdings2,ORVUWingdings2W',
  wingdings: 'ORVUWingdings,ORVUWingdingsW',
  // Its bullet only. Few machines lack the letters too.
  symbol: 'ORVUSymbol,Symbol',
}

/** The page brings fonts of its own for the symbol fonts. */
export function getVisualFontFamily(fontFamily: string): string {
  return visualFonts[fontFamily.toLowerCase()] ?? fontFamily
}

export function GetAutoNumberProperty(style: string): AutoNumberProperty {
  const property = new AutoNumberProperty()
  property.AutoNumberType = numberings[style as keyof typeof numberings]?.type ?? 'Nil'
  return property
}

/** "None" gives an empty marker. */
export function GetMarkerProperty(runProperty: Pick<RunProperty, 'FontFamily'>, style: string): MarkerProperty {
  const marker = new MarkerProperty()
  if (style === 'None') return marker

  const bullet = bullets[style as keyof typeof bullets]
  if (bullet) {
    marker.MarkerChar = new TextChar(bullet.glyph)
    marker.FontFamily = bullet.font
  } else {
    marker.AutoNumber = GetAutoNumberProperty(style)
    marker.MarkerChar = new TextChar(GetSortedBulletString(marker.AutoNumber.AutoNumberType, 1))
    marker.FontFamily = runProperty.FontFamily
  }
  return marker
}

export function GetMarkerSaveInfo(run: RunSaveInfo, style: string): MarkerSaveInfo | null {
  if (style === 'None') return null

  const { MarkerChar, AutoNumber, FontFamily } = GetMarkerProperty({ FontFamily: run.fontFamily }, style)
  const record = new MarkerSaveInfo()
  record.fontFamily = FontFamily!
  record.char = MarkerChar!.TextCharObject
  record.autoNumber = AutoNumber && { autoNumberType: AutoNumber.AutoNumberType, startAt: AutoNumber.StartAt }
  record.fontSize = run.fontSize
  return record
}

/** The digits 0 to 9 of the units, tens, hundreds and thousands. */
export const LowerRoman = [
  ['', 'i', 'ii', 'iii', 'iv', 'v', 'vi', 'vii', 'viii', 'ix'],
  ['', 'x', 'xx', 'xxx', 'xl', 'l', 'lx', 'lxx', 'lxxx', 'xc'],
  ['', 'c', 'cc', 'ccc', 'cd', 'd', 'dc', 'dcc', 'dccc', 'cm'],
  ['', 'm', 'mm', 'mmm'],
]
export const UpperRoman = LowerRoman.map((row) => row.map((digit) => digit.toUpperCase()))

export const Hanzi = [...'〇一二三四五六七八九']

const numberTexts: Record<AutoNumberType, (number: number) => string> = {
  Nil: () => '',
  ArabicPeriod: (number) => `${number}.`,
  ArabicParenR: (number) => `${number})`,
  ArabicParenBoth: (number) => signNumber(number, '⑴'),
  CircleNumDbPlain: (number) => signNumber(number, '①'),
  AlphaLcPeriod: (number) => `${letters(number)}.`,
  AlphaUcPeriod: (number) => `${letters(number).toUpperCase()}.`,
  AlphaLcParenR: (number) => `${letters(number)})`,
  RomanLcPeriod: (number) => `${roman(number)}.`,
  RomanUcPeriod: (number) => `${roman(number).toUpperCase()}.`,
  Ea1JpnChsDbPeriod: (number) => `${[...String(number)].map((digit) => Hanzi[Number(digit)]).join('')}、`,
}

/** The text of a number, from 1. */
export function GetSortedBulletString(type: AutoNumberType, number: number): string {
  const text = numberTexts[type]
  if (!text) throw new Error('marker style must can be sort')
  return text(number)
}

/** The signs that hold a whole number end at 20. */
function signNumber(number: number, first: string): string {
  return number <= 20 ? String.fromCharCode(first.charCodeAt(0) + number - 1) : String(number)
}

/** After z come aa, bb and so on. */
function letters(number: number): string {
  const letter = String.fromCharCode(0x61 + ((number - 1) % 26))
  return letter.repeat(Math.ceil(number / 26))
}

function roman(number: number): string {
  if (number > 3999) return String(number)
  return [...String(number)].map((digit, index, { length }) => LowerRoman[length - 1 - index][Number(digit)]).join('')
}

/** The numbering that a marker text looks like, the first that fits. */
export function GetAutoNumberTypeByChar(text: string): AutoNumberType | null {
  const romanDigits = LowerRoman.flat().filter(Boolean)
  const isRoman = text.endsWith('.') && romanDigits.includes(text.slice(0, -1).toLowerCase())
  const forms: [isForm: boolean, type: AutoNumberType][] = [
    [/^[一二三四五六七八九〇]、$/.test(text), 'Ea1JpnChsDbPeriod'],
    // A lone c or d is far more often a letter.
    [isRoman && /^[A-Z]+\.$/.test(text) && !/^[CD]\./.test(text), 'RomanUcPeriod'],
    [isRoman && /^[a-z]+\.$/.test(text) && !/^[cd]\./.test(text), 'RomanLcPeriod'],
    [/^[a-z]+\.$/.test(text), 'AlphaLcPeriod'],
    [/^[a-z]+\)$/.test(text), 'AlphaLcParenR'],
    [/^[A-Z]+\.$/.test(text), 'AlphaUcPeriod'],
    [/^[0-9]+\.$/.test(text), 'ArabicPeriod'],
    [/^[0-9]+\)$/.test(text), 'ArabicParenR'],
    [/^\([0-9]+\)$/.test(text), 'ArabicParenBoth'],
    [/^[①-⑳]/.test(text), 'CircleNumDbPlain'],
  ]
  return forms.find(([isForm]) => isForm)?.[1] ?? null
}

/**
 * The number text of a paragraph. Its list goes on across paragraphs of other kinds, until one of a lower level that
 * has a marker property.
 */
export function GetCurrentAutoNumber(chars: CharsManager, properties: PropertyManager, index: number): TextChar {
  const { IndentLevel, MarkerProperty: marker } = properties.GetParagraphProperty(index)
  const type = marker!.AutoNumber!.AutoNumberType
  let number = 1
  let node = chars.ParagraphTree.GetParagraphNodeByNumber(index + 1).PreviousNode
  for (let before = index - 1; node; before--, node = node.PreviousNode) {
    const property = properties.GetParagraphProperty(before)
    if (!property.HasMarker) continue
    if (property.MarkerProperty!.AutoNumber?.AutoNumberType === type && property.IndentLevel === IndentLevel) {
      if (node.Length) number++
    } else if (property.IndentLevel < IndentLevel) {
      break
    }
  }
  return new TextChar(GetSortedBulletString(type, number))
}

/** Whether columns turn a marker. Bullets follow the sign that they show. */
export function IsMarkerStringNeedRotation(text: string, isVertical: boolean): boolean {
  if (!isVertical) return false
  const bullet = bulletOfGlyph(text)
  return !bullet || TextUtil.IsMarkerStringNeedRotation(bullet.shows)
}

/** Px by font size in points. */
const listMargins = [
  { upTo: 6, bullet: 18, number: 18 },
  { upTo: 18, bullet: 30, number: 36 },
  { upTo: 25, bullet: 36, number: 48 },
  { upTo: 35, bullet: 48, number: 54 },
  { upTo: 44, bullet: 60, number: 78 },
  { upTo: 56, bullet: 72, number: 96 },
  { upTo: 72, bullet: 90, number: 120 },
  { upTo: Infinity, bullet: 120, number: 144 },
]

const listMargin = (points: number, kind: 'bullet' | 'number') =>
  listMargins.find(({ upTo }) => points <= upTo)?.[kind] ?? 0

/** A list's hanging indent: added to the left margin and taken off the first line. */
export function GetCharMarginLeftAndIndentByFontSize(points: number) {
  const margin = listMargin(points, 'bullet')
  return { marginLeft: margin, indent: margin }
}

export function GetNumberMarginLeftAndIndentByFontSize(points: number) {
  const margin = listMargin(points, 'number')
  return { marginLeft: margin, indent: margin }
}

/** Fits a paragraph's margins to its new marker. `previous` is its formatting from before the change. */
export function UpdateMarginLeftAndIndent(property: ParagraphProperty, previous?: ParagraphProperty | null) {
  if (previous?.HasMarker) {
    property.MarginLeft = indentOfLevel(property.IndentLevel)
    property.Indent = 0
  }
  if (!property.HasMarker) return

  const points = property.DefaultRunProperty.FontSize * EditorDefaults.PxToPound
  const margin = listMargin(points, property.MarkerProperty!.AutoNumber ? 'number' : 'bullet')
  property.MarginLeft += margin
  property.Indent -= margin
}
