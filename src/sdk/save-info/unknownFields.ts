import type { SaveRecord } from '../kernel/base/SaveRecord'
import type { ParseService } from '../kernel/ids/ISaveInfoService'
import { fieldOf } from './conversions'

/** A node of the courseware file: child names with texts, further nodes or lists. */
export type StoredNode = Record<string, unknown>

export function isKeyedNode(value: unknown): value is StoredNode {
  return typeof value === 'object' && value !== null && !Array.isArray(value)
}

const linkKinds = ['HttpUri', 'BlobUri', 'IdUri']

const isLink = (value: unknown) => isKeyedNode(value) && linkKinds.includes(value._type as string)

const unreadLists = new WeakSet<object>()

/**
 * Whether nobody read the list: it goes back as it came. Under a name that isn't a list's name, it stands for repeated
 * children, not for one child with items.
 */
export function isUnreadList(list: unknown[]): boolean {
  return unreadLists.has(list)
}

/** In place, as all lists below them. */
export function markUnread<Node>(node: Node): Node {
  if (typeof node !== 'object' || node === null) return node
  if (Array.isArray(node)) unreadLists.add(node)
  for (const child of Object.values(node)) markUnread(child)
  return node
}

const unwrittenNodes = new WeakSet<object>()

/** Stands for what can't be written. Its stored form stays in the file; without one there is nothing to write. */
export function unwrittenNode(id?: unknown): StoredNode {
  const node = { Id: id }
  unwrittenNodes.add(node)
  return node
}

export const isUnwritten = (node: unknown) => typeof node === 'object' && node !== null && unwrittenNodes.has(node)

/** The stored children that gave the record nothing: it has no field for them, or their kind isn't known. An empty node is stored as an empty text. */
export function childrenBeside(record: SaveRecord, node: StoredNode | ''): [name: string, child: unknown][] {
  if (!node) return []
  if (!isKeyedNode(node)) throw new Error(`${record._type ?? 'A record'} is stored without names for its fields.`)
  const unread: [string, unknown][] = []
  for (const name of Object.keys(node))
    if (record[fieldOf(name)] === undefined && record[name] === undefined) unread.push([name, node[name]])
  return unread
}

/** Sets `_unknownFields` where the node has more than the record, and gives the record back. */
export function keepUnread<Fields extends SaveRecord>(
  node: StoredNode,
  record: Fields,
  parseService?: ParseService,
): Fields {
  const unread = childrenBeside(record, node)
  if (unread.length === 0) return record
  const fields = Object.fromEntries(unread)
  if (parseService) parseUnknownReferences(fields, parseService)
  return { ...record, _unknownFields: fields }
}

/** Turns the "id://" texts inside the node into link records, in place, so that their resources count as used. */
export function parseUnknownReferences(node: unknown, parseService?: ParseService) {
  assertParseService(parseService)
  if (typeof node !== 'object' || node === null) return
  const children = node as StoredNode
  for (const [name, child] of Object.entries(children)) {
    if (typeof child === 'string' && child.startsWith('id://'))
      children[name] = parseService.saveInfo.get('HttpUri')?.parse?.(child, { parseService }) ?? child
    else parseUnknownReferences(child, parseService)
  }
}

/** The way back, as a copy. */
export function deparseUnknownReferences<Node>(node: Node, parseService?: ParseService): Node
export function deparseUnknownReferences(node: unknown, parseService?: ParseService): unknown {
  assertParseService(parseService)
  const write = (value: unknown): unknown => {
    if (Array.isArray(value)) {
      const list = value.map(write)
      unreadLists.add(list)
      return list
    }
    if (!isKeyedNode(value)) return value
    if (isLink(value)) return parseService.saveInfo.get(value._type as string)?.deparse?.(value, { parseService })
    return Object.fromEntries(Object.entries(value).map(([name, child]) => [name, write(child)]))
  }
  return write(node)
}

/** Adds what nobody read. A field that has got a value since is written with that. */
export function writeUnread(
  written: StoredNode,
  { _unknownFields }: SaveRecord,
  parseService?: ParseService,
): StoredNode {
  if (!_unknownFields) return written
  const unread = parseService ? deparseUnknownReferences(_unknownFields, parseService) : _unknownFields
  for (const name of Object.keys(unread)) written[name] ??= unread[name]
  return written
}

export function assertParseService(parseService?: ParseService): asserts parseService {
  if (!parseService) throw new Error('parseService undefined')
}
