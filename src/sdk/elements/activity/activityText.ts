import type { SaveRecord } from '../../kernel/base/SaveRecord'
import { colorBrushCreator } from '../../model/brushes'
import { ElementRootCharSaveInfoCreator } from '../../save-info/text/formulaCharacters'
import type { RichText, TextLine } from '../../text-layer/RichText'
import {
  richTextSaveInfoCreator,
  SizeToContentForText,
  textRunSaveInfoCreator,
} from '../../text-layer/richTextSaveInfoCreator'

/** Longer titles have smaller letters. Px. */
export function activityTitleFontSize(length: number): number {
  if (length < 10) return 40
  if (length < 13) return 32
  return length < 15 ? 26 : 20
}

interface TitleLook {
  fontSize?: number
  sizeToContent?: SizeToContentForText
}

export function createActivityTitleRichText(text = '', { fontSize, sizeToContent }: TitleLook = {}): RichText {
  return richTextSaveInfoCreator({
    text: decodeCharacterReferences(text),
    fontSize: fontSize || activityTitleFontSize(text.length),
    verticalTextAlignment: 1,
    align: 2,
    // The name as stored files spell it.
    fontFamily: 'MircrosoftYaHei',
    foreground: 'rgba(140, 82, 51,1)',
    bold: true,
    sizeToContent: sizeToContent || SizeToContentForText.Height,
  })
}

/** Turns "&amp;" and the like into the characters they stand for. */
function decodeCharacterReferences(text: string): string {
  const decoder = document.createElement('textarea')
  // Only references are read in a text area, never elements.
  decoder.innerHTML = text.replaceAll('<', '&lt;')
  return decoder.value
}

/** A text, or a formula, as an editor of activities gives it. Formulas are MathML. */
export interface TextOrFormula {
  text?: string
  mathFormula?: string
  chemicalFormula?: string
  color?: string
}

const textLook = { fontSize: 40, sizeToContent: SizeToContentForText.Manual }

/** A formula stands in the text like a character. */
export function createFormulaRichText({ text, mathFormula, chemicalFormula, color }: TextOrFormula): RichText {
  const richText = richTextSaveInfoCreator({ ...textLook, text })
  const mathML = chemicalFormula || mathFormula
  if (!mathML) return richText

  const [line] = richText.textLines
  if (line.textRuns.length === 0) line.textRuns.push(textRunSaveInfoCreator({ ...textLook, text: '' }))
  const type = chemicalFormula ? 'ChemicalFormula' : 'MathFormula'
  const formula = ElementRootCharSaveInfoCreator({ type, mathML, width: 100, height: 100, color })
  const [run] = line.textRuns
  run.extensions = [...(run.extensions ?? []), formula]
  return richText
}

/** The formula that `createFormulaRichText` put into the text. */
export function getFormulaOfTextLines([line]: readonly TextLine[] = []): TextOrFormula {
  const formula = line?.textRuns[0]?.extensions?.find(({ _type }) => _type === 'ElementRootCharSaveInfo')
  return readFormulaRecord(formula?.content)
}

export function readFormulaRecord(record?: SaveRecord): TextOrFormula {
  const color = record?.foreground?.color
  if (record?._type === 'MathFormula') return { color, mathFormula: record.mathML }
  if (record?._type === 'ChemicalFormula') return { color, chemicalFormula: record.mathML }
  return {}
}

/** "01 : 05". Of a hundred minutes only the last two digits show. */
export function formatActivityTime(ms = 0): string {
  const seconds = Math.max(Math.round(ms / 1000), 0)
  const twoDigits = (value: number) => String(value % 100).padStart(2, '0')
  return `${twoDigits(Math.floor(seconds / 60))} : ${twoDigits(seconds % 60)}`
}

/** The same text, whose new letters have another colour. */
export function withTextColor(richText: RichText, color: string): RichText {
  const [line, ...others] = richText.textLines
  if (!line?.defaultRunProperty) return richText
  const defaultRunProperty = { ...line.defaultRunProperty, foreground: colorBrushCreator(color) }
  return { ...richText, textLines: [{ ...line, defaultRunProperty }, ...others] }
}
