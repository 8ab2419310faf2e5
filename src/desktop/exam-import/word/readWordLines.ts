import { formatText } from './formatText'
import { formulaText } from './formulaText'
import { formulaMark, noteMark, pictureMark, tableMark } from './marks'
import { isLabel, isTextBox } from './drawings'
import { readWordParts, saveAgain, UnreadableWordFile } from './readWordParts'
import { WordNumbering } from './WordNumbering'
import { elementsOf, findChild, isOn, shownVersion, type XmlElement } from './XmlElement'

/** The lines of a Word document as its reader sees them, with the numbers that Word gives to paragraphs. */
export async function readWordLines(path: string): Promise<string[]> {
  try {
    const parts = await readWordParts(path)
    const lines = readBlocks(findChild(parts.document, 'body'), new WordNumbering(parts))
    return lines.map((line) => line.trim()).filter(Boolean)
  } catch (cause) {
    if (cause instanceof UnreadableWordFile) throw cause
    throw new UnreadableWordFile(`文件已损坏。${saveAgain}`, { cause })
  }
}

function readBlocks(parent: XmlElement | undefined, numbering: WordNumbering): string[] {
  return (parent ? elementsOf(parent) : []).flatMap((block) => {
    if (block.name === 'p') return readParagraph(block, numbering)
    if (block.name === 'tbl') return readTable(block, numbering)
    return isUnseen(block) ? [] : readBlocks(shownVersion(block), numbering)
  })
}

const leadingPictures = new RegExp(`^((?:\\s*${pictureMark})+)([^\\n]+)`)

function readParagraph(paragraph: XmlElement, numbering: WordNumbering) {
  const number = numbering.next(paragraph)
  const boxes: XmlElement[] = []
  const text = inlineText(paragraph, boxes)
  // A picture beside a paragraph comes before its words, which tell what the line is.
  const words = text.replace(leadingPictures, '$2$1')
  const lines = (number ? `${number} ${words}` : words).split('\n')
  return [...lines, ...boxes.flatMap((box) => readBlocks(box, numbering))]
}

/** Tables that lay out parts of questions are read cell by cell, others row by row. */
function readTable(table: XmlElement, numbering: WordNumbering) {
  const rows = childrenIn(table, 'tr').map((row) =>
    childrenIn(row, 'tc').map((cell) => readBlocks(cell, numbering).filter((line) => line.trim())),
  )
  const lines = rows.flat(2)
  if (lines.some((line) => /^\s*(?:(?:[\d０-９]+|[A-ZＡ-Ｚ])[.．](?!\d)|【)/.test(line))) return lines
  return [tableMark + rows.map((cells) => cells.map((cell) => cell.join(' ')).join('\t')).join('\n')]
}

/** Also those within content controls. */
const childrenIn = (parent: XmlElement, name: string): XmlElement[] =>
  elementsOf(parent).flatMap((child) => {
    if (child.name === name) return child
    return ['tblPr', 'trPr'].includes(child.name) || isUnseen(child) ? [] : childrenIn(child, name)
  })

/** Puts the text boxes aside, whose paragraphs stand for themselves. */
function inlineText(element: XmlElement, boxes: XmlElement[]): string {
  const inside = () =>
    elementsOf(shownVersion(element))
      .map((child) => inlineText(child, boxes))
      .join('')
  switch (element.name) {
    case 't':
      return element.children.join('').replaceAll('\n', ' ')
    case 'tab':
    case 'ptab':
      return '\t'
    case 'br':
    case 'cr':
      return '\n'
    case 'noBreakHyphen':
      return '-'
    case 'sym':
      return String.fromCharCode(parseInt(element.attributes.char, 16))
    case 'r': {
      const properties = findChild(element, 'rPr')
      return isOn(findChild(properties, 'vanish')) ? '' : formatText(inside(), properties)
    }
    case 'oMath':
      return formulaMark + formulaText(element)
    case 'footnoteReference':
    case 'endnoteReference':
      return noteMark
    case 'txbxContent':
      boxes.push(element)
      return ''
    case 'drawing':
    case 'pict':
    case 'object': {
      if (isTextBox(element)) return inside()
      const texts: XmlElement[] = []
      for (const child of elementsOf(shownVersion(element))) inlineText(child, texts)
      boxes.push(...texts.filter((text) => !isLabel(text)))
      return pictureMark
    }
    case 'instrText':
      return isFormulaCode(element.children.join('')) ? pictureMark : ''
    case 'fldSimple':
      return (isFormulaCode(element.attributes.instr) ? pictureMark : '') + inside()
    case 'ruby':
      return ['rubyBase', 'rt'].map((name) => inlineText(findChild(element, name) ?? element, boxes)).join('')
    case 'rt':
      return `(${inside()})`
    default:
      return isUnseen(element) ? '' : inside()
  }
}

/** Fractions and roots of older documents are codes such as "eq \f(1,2)", which only Word can draw. */
const isFormulaCode = (code = '') => /^\s*eq\b/i.test(code)

/** Properties, and what was deleted or moved away while changes were tracked. */
const isUnseen = ({ name }: XmlElement) => /Pr$|^(?:del|moveFrom|delText|delInstrText)$/.test(name)
