import { SaxesParser } from 'saxes'

export interface XmlElement {
  /** Without its prefix, as are the attributes' names: programs choose different ones. */
  name: string
  attributes: Record<string, string>
  children: (XmlElement | string)[]
}

const withoutPrefix = (name: string) => name.slice(name.indexOf(':') + 1)

/** Even formulas in tables within tables stay far below. */
const maxDepth = 500

/**
 * Reads one document, piece by piece. Throws for broken XML, and a RangeError once it has more elements, attributes and
 * texts than are left: the memory goes by their number, and a tiny archive can hold millions.
 */
export async function parseXml(pieces: AsyncIterable<Uint8Array>, room: { left: number }): Promise<XmlElement> {
  const root: XmlElement = { name: '', attributes: {}, children: [] }
  const open = [root]
  const parser = new SaxesParser({ position: false })
  function add() {
    if (--room.left < 0 || open.length > maxDepth) throw new RangeError('The document has too many elements.')
  }
  parser.on('attribute', add)
  parser.on('opentag', ({ name, attributes }) => {
    add()
    const entries = Object.entries(attributes).map(([key, value]) => [withoutPrefix(key), value])
    const element = { name: withoutPrefix(name), attributes: Object.fromEntries(entries), children: [] }
    open.at(-1)!.children.push(element)
    open.push(element)
  })
  function addText(text: string) {
    add()
    open.at(-1)!.children.push(text)
  }
  parser.on('text', addText)
  parser.on('cdata', addText)
  parser.on('closetag', () => void open.pop())

  const decoder = new TextDecoder()
  for await (const piece of pieces) parser.write(decoder.decode(piece, { stream: true }))
  parser.close()
  return elementsOf(root)[0]
}

export const elementsOf = ({ children }: XmlElement) =>
  children.filter((child): child is XmlElement => typeof child !== 'string')

/** The element at the end of the path, each step a child of the one before. */
export function findChild(element: XmlElement | undefined, ...path: string[]): XmlElement | undefined {
  return path.reduce(
    (found: XmlElement | undefined, name) => found && elementsOf(found).find((child) => child.name === name),
    element,
  )
}

/** What Word writes as `<w:name w:val="…"/>`. */
export const valueAt = (element: XmlElement | undefined, ...path: string[]) =>
  findChild(element, ...path)?.attributes.val

/** For settings such as `<w:vanish/>`, which may also say that something is off. */
export const isOn = (setting?: XmlElement) => setting !== undefined && !['0', 'false'].includes(setting.attributes.val)

export const hasInside = (element: XmlElement, names: string[]): boolean =>
  elementsOf(element).some((child) => names.includes(child.name) || hasInside(child, names))

/** Newer drawings come with a second version for older programs. */
export const shownVersion = (element: XmlElement) =>
  element.name === 'AlternateContent' ? (elementsOf(element)[0] ?? element) : element

export const textOf = (element: XmlElement): string =>
  element.children.map((child) => (typeof child === 'string' ? child : textOf(child))).join('')
