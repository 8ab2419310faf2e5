import { elementsOf, findChild, hasInside, shownVersion, textOf, type XmlElement } from './XmlElement'

/** In drawings of today, and in those of older documents. */
const shapeNames = [
  'wsp',
  'sp',
  'pic',
  'shape',
  'rect',
  'roundrect',
  'oval',
  'line',
  'polyline',
  'arc',
  'curve',
  'image',
]

const shapesOf = (drawing: XmlElement): XmlElement[] =>
  elementsOf(shownVersion(drawing)).flatMap((child) => (shapeNames.includes(child.name) ? child : shapesOf(child)))

/** A box drawn around text is no picture. Several shapes are: a triangle with the names of its corners. */
export function isTextBox(drawing: XmlElement) {
  const [shape, ...others] = shapesOf(drawing)
  if (!shape || others.length > 0 || !hasInside(shape, ['txbxContent'])) return false
  const form = findChild(shape, 'spPr', 'prstGeom')?.attributes.prst ?? 'rect'
  const isBox = /rect/i.test(form) && !findChild(shape, 'spPr', 'custGeom') && shape.name !== 'oval'
  return isBox && !hasInside(drawing, ['blip', 'imagedata', 'chart'])
}

/** What names a part of a picture, such as "A" or "40cm", not a text or an option that merely stands beside it. */
export function isLabel(box: XmlElement) {
  const text = textOf(box).trim()
  return text.length <= 8 && !/^(?:\d+|[A-ZＡ-Ｚ])[.．]\D|【/.test(text)
}
