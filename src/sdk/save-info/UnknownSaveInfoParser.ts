/*
 * Collects the children of a stored node that its record has no place for and puts them on the
 * record as _unknownFields. The two reference functions are also offered as statics.
 */
import type { SaveRecord } from '../kernel/base/SaveRecord'
import type { ParseService } from '../kernel/ids/ISaveInfoService'
import { SaveInfoParser } from './SaveInfoParser'
import {
  assertParseService,
  childrenBeside,
  deparseUnknownReferences,
  parseUnknownReferences,
  type StoredNode,
} from './unknownFields'

/** Keeps what a parser doesn't read, so that it can be written back. */
export class UnknownSaveInfoParser extends SaveInfoParser {
  static pickUnknownFields(node: StoredNode, record: SaveRecord) {
    record._unknownFields = Object.fromEntries(childrenBeside(record, node))
  }

  static parseUnknownFields(node: StoredNode, record: SaveRecord, parseService?: ParseService) {
    assertParseService(parseService)
    // Has to come first: the next call works on the _unknownFields that this one sets.
    this.pickUnknownFields(node, record)
    parseUnknownReferences(record._unknownFields, parseService)
  }

  static parseUnknownReferences = parseUnknownReferences
  static deparseUnknownReferences = deparseUnknownReferences
}
