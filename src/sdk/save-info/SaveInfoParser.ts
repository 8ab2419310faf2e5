import type { SaveRecord } from '../kernel/base/SaveRecord'
import type { ParseOptions, SaveInfoParserClass } from '../kernel/ids/ISaveInfoService'
import { feMonitor } from '../kernel/monitor/feMonitor'
import { os } from '../kernel/utils/os'
import { boolean2String, getTypeName, isInnerField, toPascal } from './conversions'
import { deparseUnknownReferences, isKeyedNode, writeUnread, type StoredNode } from './unknownFields'

/* Every kind of record has a stored form of its own. */
/* oxlint-disable typescript/no-explicit-any */

/**
 * Base of all parsers. A parser turns the stored form of one kind of record, as the XML part gives it, into the record
 * and back. It has static operations only and keeps no state.
 */
export class SaveInfoParser {
  /** The kind of record, also its `_type`. */
  static saveName: string

  /**
   * The written form names its kind itself: {Kind: form}. True for kinds that share a field with other kinds, such as
   * brushes.
   */
  static isSelfNamed = false

  static parse?(node: any, options?: ParseOptions): any

  static deparse(record: any, options?: ParseOptions): any {
    return writeRecord(record, options)
  }

  /** Throws for a record that breaks the rules of its kind. */
  static validate(_record: any) {}

  /** Only reports. Losing what somebody made would be worse than a record that breaks the rules. */
  static validateInner(record: any) {
    if (os.isLinux) return
    try {
      this.validate(record)
    } catch (error) {
      feMonitor.pushError({ module: `${this.saveName?.toLowerCase()} validate error`, detail: error })
    }
  }

  /** Reads a node {Kind: form} with the parser of that kind; nothing when there is none. */
  static parseInner(node: any, options: ParseOptions = {}): any {
    if (!isKeyedNode(node)) return undefined
    const kind = getTypeName(node)
    return options.parseService?.saveInfo.get(kind, options)?.parse?.(node[kind], options)
  }

  static deparseInner(record: any, options: ParseOptions = {}): any {
    const parser = options.parseService?.saveInfo.get(record._type)
    if (!parser?.deparse) throw new Error(`Can not find typeParser:${record._type}`)
    return parser.deparse(record, options)
  }
}
/* oxlint-enable typescript/no-explicit-any */

/** Writes each field under its PascalCase name, and what nobody read behind them. */
function writeRecord(record: unknown, options: ParseOptions = {}): unknown {
  if (record === null || record === undefined) return undefined
  if (typeof record !== 'object') return record
  parserOf(record as SaveRecord, options)?.validateInner?.(record)

  const written: StoredNode = {}
  for (const [field, value] of Object.entries(record)) {
    if (isInnerField(field) || value === undefined) continue
    if (!Array.isArray(value)) written[toPascal(field)] = writeValue(value, options)
    else if (value.length > 0) written[toPascal(field)] = value.map((item) => writeItem(item, options))
  }

  const { _unknownFields } = record as SaveRecord
  // A kind that nobody knows may be a text or a list as a whole.
  if (_unknownFields && !isKeyedNode(_unknownFields))
    return deparseUnknownReferences(_unknownFields, options.parseService)
  return writeUnread(written, record, options.parseService)
}

function writeValue(value: unknown, options: ParseOptions): unknown {
  if (typeof value === 'boolean') return boolean2String(value)
  const parser = parserOf(value, options)
  return parser?.deparse ? parser.deparse(value, options) : writeRecord(value, options)
}

function writeItem(item: unknown, options: ParseOptions): StoredNode {
  const kind = (item as SaveRecord | null | undefined)?._type
  if (!kind) return { Item: typeof item === 'boolean' ? boolean2String(item) : item }
  const written = writeValue(item, options)
  return parserOf(item, options)?.isSelfNamed ? (written as StoredNode) : { [kind]: written }
}

function parserOf(record: unknown, options: ParseOptions): SaveInfoParserClass | undefined {
  const kind = (record as SaveRecord | null)?._type
  return kind ? options.parseService?.saveInfo.get(kind, options) : undefined
}
