/*
 * Flattens a formula's element tree into one line by recursion: text elements give their
 * characters, known structures put signs between their parts, and whatever else is read through to
 * its children. A part that is missing reads as empty text.
 */
import { elementsOf, findChild, valueAt, type XmlElement } from './XmlElement'

/**
 * Brackets whatever is longer than one character, so that the line keeps the structure: "a+b" over
 * "2" becomes "(a+b)/2", while "1" over "2" stays "1/2".
 */
const group = (text: string) => (text.length > 1 ? `(${text})` : text)

/** A formula in one line, as one would type it: "(a+b)/2", "x^2". */
export function formulaText(element: XmlElement): string {
  const read = (name: string) => {
    const part = findChild(element, name)
    return part ? formulaText(part) : ''
  }
  switch (element.name) {
    case 't':
      return element.children.join('')
    case 'f':
      return `${group(read('num'))}/${group(read('den'))}`
    case 'sSup':
      return `${read('e')}^${group(read('sup'))}`
    case 'sSub':
      return `${read('e')}_${group(read('sub'))}`
    case 'sSubSup':
      return `${read('e')}_${group(read('sub'))}^${group(read('sup'))}`
    case 'rad':
      return `${read('deg')}√${group(read('e'))}`
    case 'd': {
      const [begin, end] = ['begChr', 'endChr'].map((name) => valueAt(element, 'dPr', name))
      return (begin ?? '(') + elementsOf(element).map(formulaText).join(',').slice(1) + (end ?? ')')
    }
    case 'nary':
      return `${valueAt(element, 'naryPr', 'chr') ?? '∫'}_${group(read('sub'))}^${group(read('sup'))} ${read('e')}`
    default:
      return elementsOf(element).map(formulaText).join('')
  }
}
