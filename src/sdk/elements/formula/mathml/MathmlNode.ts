import { DOMParser } from '@xmldom/xmldom'
import { escape } from 'lodash-es'

/** An element of MathML. It holds either text or other elements. */
export interface MathmlNode {
  name: string
  attributes: Record<string, string>
  /** The text, empty when there are children. */
  value: string
  children: MathmlNode[]
}

type Attributes = MathmlNode['attributes']

export const leaf = (name: string, value: string, attributes: Attributes = {}): MathmlNode => ({
  name,
  attributes,
  value,
  children: [],
})

export const branch = (name: string, children: MathmlNode[], attributes: Attributes = {}): MathmlNode => ({
  name,
  attributes,
  value: '',
  children,
})

/**
 * The `math` elements of a text. Stored formulas come from many programs, so the reader makes the best of markup that
 * isn't well-formed.
 */
export function readMathML(text: string): MathmlNode[] {
  const parser = new DOMParser({ errorHandler: () => {} })
  const markup = text.replace(/[\r\n]+/g, '').replace(/<[^<>]+>/g, withoutEmptyAttributes)
  const document = parser.parseFromString(markup || ' ', 'text/xml')
  return Array.from(document.getElementsByTagNameNS('*', 'math'), readElement)
}

/** Of `stretchy=`, the reader would take what follows for the value, and with it the text of the element. */
const withoutEmptyAttributes = (tag: string) => tag.replace(/\s[\w:-]+=(?=\s*\/?>|\s+[\w:-]+=)/g, '')

function readElement(element: Element): MathmlNode {
  const attributes: Attributes = {}
  // An attribute without a value is read as if it had its own name for one.
  for (const { name, value } of Array.from(element.attributes)) attributes[name] ??= value === name ? '' : value
  const nodes = Array.from(element.childNodes)
  const isText = nodes.every((node) => node.nodeType === element.TEXT_NODE)
  return isText
    ? leaf(element.localName, element.textContent ?? '', attributes)
    : branch(
        element.localName,
        nodes.filter((node): node is Element => node.nodeType === element.ELEMENT_NODE).map(readElement),
        attributes,
      )
}

export function writeMathML({ name, attributes, value, children }: MathmlNode): string {
  const start = [name, ...Object.entries(attributes).map(([key, text]) => `${key}="${escape(text)}"`)].join(' ')
  const content = escapeText(value) + children.map(writeMathML).join('')
  return content ? `<${start}>${content}</${name}>` : `<${start}/>`
}

const escapeText = (text: string) => text.replaceAll('&', '&amp;').replaceAll('<', '&lt;').replaceAll('>', '&gt;')
