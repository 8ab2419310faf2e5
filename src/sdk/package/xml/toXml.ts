import { isKeyedNode, isUnreadList, isUnwritten, type StoredNode } from '../../save-info/unknownFields'
import { attributesOf, type Attributes } from './attributes'
import { isListElement } from './listElements'

const LINE_BREAK = '\r\n'
const INDENT = '  '

const elementName = /^[\p{L}_][\p{L}\p{N}_.:-]*$/u
const knownNames = new Set<string>()

/** With any other name nobody could read the part again. */
function checkName(name: string) {
  if (knownNames.has(name)) return
  if (!elementName.test(name)) throw new Error(`"${name}" can't be the name of an element.`)
  knownNames.add(name)
}

/** Writes what `toJsonx` reads: one element a line, without a declaration. Throws for what could not be read again. */
export function toXml(part: StoredNode): string {
  const [root] = Object.keys(part)
  const lines: string[] = []
  writeElement(root, part[root], { indent: '', lines }, attributesOf(part, root))
  return lines.join(LINE_BREAK)
}

interface Place {
  indent: string
  lines: string[]
  /** The element around it. */
  parent?: string
}

function writeElement(name: string, content: unknown, { indent, lines }: Place, attributes?: Attributes) {
  checkName(name)
  const start = attributes ? name + attributeTexts(attributes) : name
  const nodes = nodesIn(content)
  if (nodes.length === 0) {
    lines.push(`${indent}<${start}>${textOf(content)}</${name}>`)
    return
  }
  lines.push(`${indent}<${start}>`)
  const inside = { parent: name, indent: indent + INDENT, lines }
  for (const node of nodes) for (const child of Object.keys(node)) writeField(child, node, inside)
  lines.push(`${indent}</${name}>`)
}

/** Records whose fields are the element's children. */
function nodesIn(content: unknown): StoredNode[] {
  if (Array.isArray(content)) return content
  return isKeyedNode(content) && Object.keys(content).length > 0 ? [content] : []
}

function writeField(name: string, node: StoredNode, place: Place & { parent: string }) {
  const write = (value: unknown, index = 0) => {
    if (isUnwritten(value)) return
    if (Array.isArray(value) && !isOneElement(value, name, place.parent)) value.forEach(write)
    else writeElement(name, value, place, attributesOf(node, name, index))
  }
  write(node[name])
}

/**
 * A list of one-key records is the content of one element; any other stands for an element each. What nobody read looks
 * the same when an element that isn't a list was repeated.
 */
function isOneElement(list: unknown[], name: string, parent: string): boolean {
  if (!list.every((item) => isKeyedNode(item) && Object.keys(item).length === 1)) return false
  return !isUnreadList(list) || list.length === 0 || isListElement(name, parent)
}

const escapes: Record<string, string> = { '&': '&amp;', '<': '&lt;', '>': '&gt;', '\r': '&#xD;' }

function attributeTexts(attributes: Attributes): string {
  const escape = (sign: string) => escapes[sign] ?? `&#${sign.charCodeAt(0)};`
  const texts = Object.entries(attributes).map(([name, value]) => ` ${name}="${value.replace(/[&<"\t\r\n]/g, escape)}"`)
  return texts.join('')
}

/** What XML allows in a text, unpaired surrogates excluded. */
const forbidden = /[^\t\n\r\u{20}-\u{D7FF}\u{E000}-\u{FFFD}\u{10000}-\u{10FFFF}]/gu
/** Nearly no text needs any change, and this is quick to tell. */
const remarkable = /[&<>]|[^\t\n -\uD7FF\uE000-\uFFFD]/

function textOf(content: unknown): string {
  if (content === null || content === undefined || typeof content === 'object') return ''
  const text = String(content)
  if (!remarkable.test(text)) return text
  return text.replace(/[&<>\r]/g, (sign) => escapes[sign]).replace(forbidden, '')
}
