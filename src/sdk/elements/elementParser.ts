import type { ParseOptions } from '../kernel/ids/ISaveInfoService'
import { ElementSaveInfoParser } from '../save-info/elements/ElementSaveInfoParser'
import { readFields, type FieldReaders } from '../save-info/FieldsParser'
import { keepUnread, type StoredNode } from '../save-info/unknownFields'

/** Reads an element type's own fields beside those that all elements have, and keeps what it doesn't know. */
export function elementParser(type: string, fields: FieldReaders) {
  return class extends ElementSaveInfoParser {
    static saveName = type
    static parse(node: StoredNode, options: ParseOptions = {}) {
      const element = { ...this.parseBase(node, options), ...readFields(node, fields, options), _type: type }
      return keepUnread(node, element, options.parseService)
    }
  }
}
