import { isKeyedNode, isUnreadList, type StoredNode } from '../../save-info/unknownFields'
import { isListElement } from './listElements'

const LINE_BREAK = '\r\n'
const INDENT = '  '

/** Writes what `toJsonx` reads: one element a line, without a declaration. */
export function toXml(part: StoredNode): string {
  const [root] = Object.keys(part)
  return writeElement(root, part[root], '')
}

function writeElement(name: string, content: unknown, indent: string): string {
  const children = writeChildren(name, content, indent + INDENT)
  return children
    ? `${indent}<${name}>${LINE_BREAK}${children}${LINE_BREAK}${indent}</${name}>`
    : `${indent}<${name}>${textOf(content)}</${name}>`
}

function writeChildren(parent: string, content: unknown, indent: string): string {
  if (typeof content !== 'object' || content === null) return ''
  const lines: string[] = []
  for (const node of Array.isArray(content) ? content : [content])
    for (const name of Object.keys(node)) writeField(name, node[name], { parent, indent, lines })
  return lines.join(LINE_BREAK)
}

interface Place {
  parent: string
  indent: string
  lines: string[]
}

function writeField(name: string, value: unknown, place: Place) {
  if (Array.isArray(value) && !isOneElement(value, name, place.parent))
    for (const item of value) writeField(name, item, place)
  else place.lines.push(writeElement(name, value, place.indent))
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
/** What XML allows in a text, unpaired surrogates excluded. */
const forbidden = /[^\t\n\r\u{20}-\u{D7FF}\u{E000}-\u{FFFD}\u{10000}-\u{10FFFF}]/gu

function textOf(content: unknown): string {
  if (content === null || content === undefined || typeof content === 'object') return ''
  return String(content)
    .replace(/[&<>\r]/g, (sign) => escapes[sign])
    .replace(forbidden, '')
}
