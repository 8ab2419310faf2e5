import type { SaveRecord } from '../kernel/base/SaveRecord'
import type { ParseOptions, SaveInfoParserClass } from '../kernel/ids/ISaveInfoService'
import { parseArraySafely, parseEnum, parseNumberSafely, string2boolean, toPascal } from './conversions'
import { SaveInfoParser } from './SaveInfoParser'
import { keepUnread, type StoredNode } from './unknownFields'

type FieldReader = (stored: unknown, options: ParseOptions) => unknown
export type FieldReaders = Record<string, FieldReader>

export const text: FieldReader = (stored) => stored
export const boolean: FieldReader = string2boolean
/** `missing` also stands for what isn't a number. */
export const number =
  (missing?: number): FieldReader =>
  (stored) =>
    parseNumberSafely(stored, missing)
export const member =
  (members: Readonly<Record<string, string>>, missing?: string): FieldReader =>
  (stored) =>
    parseEnum(members, stored ?? missing)
/** A record of one kind. An empty value stays as it is. */
export const nested =
  (parser: SaveInfoParserClass): FieldReader =>
  (stored, options) =>
    stored && parser.parse!(stored, options)
/** A record that is stored with its kind: {Kind: form}. */
export const anyKind: FieldReader = (stored, options) => SaveInfoParser.parseInner(stored, options)
export const listOfAnyKind: FieldReader = (stored, options) =>
  parseArraySafely(stored, (item) => SaveInfoParser.parseInner(item, options))

export function readFields(
  node: StoredNode,
  readers: FieldReaders,
  options: ParseOptions,
  record: SaveRecord = {},
): SaveRecord {
  for (const field in readers) record[field] = readField(readers[field], node[toPascal(field)], options)
  return record
}

/** One bad detail must not cost the record: it gets the value of a missing one. */
function readField(read: FieldReader, stored: unknown, options: ParseOptions): unknown {
  try {
    return read(stored, options)
  } catch (error) {
    if (stored === undefined) throw error
    return readField(read, undefined, options)
  }
}

/** For kinds whose fields are stored one by one. Children without a field are kept. */
export class FieldsParser extends SaveInfoParser {
  /** In the order in which they are written. */
  protected static fields: FieldReaders

  /** Nothing for an empty node. */
  static parse(node: StoredNode | undefined, options: ParseOptions = {}): SaveRecord | undefined {
    if (!node) return undefined
    const record = readFields(node, this.fields, options, { _type: this.saveName })
    return keepUnread(node, record, options.parseService)
  }
}

/** A list of records of one kind, each stored with its kind. Others are left out. */
export const listOf =
  (parser: typeof FieldsParser): FieldReader =>
  (stored, options) =>
    parseArraySafely(stored, (item: StoredNode) => parser.parse(item[parser.saveName] as StoredNode, options))
