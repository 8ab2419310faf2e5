import { SaxesParser } from 'saxes'
import type { StoredNode } from '../../save-info/unknownFields'
import { keepAttributes, type Attributes } from './attributes'
import { isListElement } from './listElements'

/** An element whose end tag hasn't come yet. */
interface OpenElement {
  name: string
  parent?: OpenElement
  text: string
  /** The children so far: by name, or one after another in a list element. */
  fields?: StoredNode
  items?: StoredNode[]
  isList: boolean
  attributes?: Attributes
  /** Names that came more than once, whose field holds all their contents. */
  repeated?: Set<string>
}

/**
 * The tree of an XML part as records: {root name: content}. An element's content is its text, a record of its children,
 * or for list elements a list of one-key records. Attributes stand beside the records. Nothing for a blank text; throws
 * for broken XML.
 */
export function toJsonx(xml: string): StoredNode | undefined {
  if (typeof xml !== 'string') throw new Error('The part of the courseware holds no text.')
  if (!xml.trim()) return undefined

  const root: OpenElement = { name: '', text: '', isList: false }
  let open = root
  const parser = new SaxesParser({ position: false })
  parser.on('opentag', ({ name, attributes }) => {
    const parentName = open === root ? undefined : open.name
    open = { name, parent: open, text: '', isList: isListElement(name, parentName) }
    for (const _name in attributes) open.attributes = attributes as Attributes
  })
  const addText = (text: string) => void (open.text += text)
  parser.on('text', addText)
  parser.on('cdata', addText)
  parser.on('closetag', () => {
    addChild(open.parent!, open)
    open = open.parent!
  })
  parser.write(withoutForbiddenCharacters(xml)).close()
  return root.fields
}

/** What XML allows in no text, and some writers put there all the same. */
const forbidden = /[^\t\n\r\u{20}-\u{D7FF}\u{E000}-\u{FFFD}\u{10000}-\u{10FFFF}]/u
const everyForbidden = new RegExp(forbidden, 'gu')
const characterReference = /&#(?:x([\da-f]+)|(\d+));/gi

function withoutForbiddenCharacters(xml: string): string {
  const plain = forbidden.test(xml) ? xml.replace(everyForbidden, '') : xml
  if (!plain.includes('&#')) return plain
  return plain.replace(characterReference, (text, hex?: string, decimal?: string) => {
    const code = hex ? parseInt(hex, 16) : Number(decimal)
    return code > 0x10ffff || forbidden.test(String.fromCodePoint(code)) ? '' : text
  })
}

function addChild(parent: OpenElement, { name, items: ownItems, fields: ownFields, text, attributes }: OpenElement) {
  const content = ownItems ?? ownFields ?? text
  if (parent.isList) {
    const item = { [name]: content }
    if (attributes) keepAttributes(item, name, 0, attributes)
    if (parent.items) parent.items.push(item)
    else parent.items = [item]
    return
  }
  const fields = (parent.fields ??= {})
  if (!Object.hasOwn(fields, name)) fields[name] = content
  else if (parent.repeated?.has(name)) (fields[name] as unknown[]).push(content)
  else {
    fields[name] = [fields[name], content]
    ;(parent.repeated ??= new Set()).add(name)
  }
  if (attributes)
    keepAttributes(fields, name, parent.repeated?.has(name) ? (fields[name] as unknown[]).length - 1 : 0, attributes)
}
