/*
 * Reads and writes the list that leads from ids to resources. The outer parser unwraps {Reference:
 * form} and has each item read by the parser registered for its kind, so relationships are read
 * only if theirs is registered; otherwise they are left out.
 */
import { z } from 'zod'
import type { SaveRecord } from '../../kernel/base/SaveRecord'
import type { ParseOptions } from '../../kernel/ids/ISaveInfoService'
import { optional_boolean, optional_objectArray, required_string } from '../fieldSchemas'
import { listOfAnyKind } from '../FieldsParser'
import { SaveInfoParser } from '../SaveInfoParser'
import type { StoredNode } from '../unknownFields'

/** From the id in "id://" links to a resource of the package. */
export interface RelationshipRecord {
  _type: 'Relationship'
  id: string
  /** Path in the package. */
  target: string
  hash: string
}

export class RelationShipSaveInfoParser extends SaveInfoParser {
  static saveName = 'Relationship'

  static parse(node: Record<'Id' | 'Target' | 'Hash', string>): RelationshipRecord {
    // Gets the form without its kind, since parseInner has already unwrapped {Relationship: form}.
    return { _type: 'Relationship', id: node.Id, target: node.Target, hash: node.Hash }
  }

  static validate(relationship: unknown) {
    relationshipSchema.parse(relationship)
  }
}
const relationshipSchema = z.strictObject({
  _type: z.literal('Relationship'),
  id: required_string,
  target: required_string,
  hash: required_string,
})

export class ReferenceSaveInfoParser extends SaveInfoParser {
  static saveName = 'Reference'

  static parse({ Reference: node }: { Reference: StoredNode }, options: ParseOptions = {}): SaveRecord {
    // Anything but a list gives an empty list here.
    return { _type: 'Reference', relationships: listOfAnyKind(node.Relationships, options) }
  }

  static deparse(reference: SaveRecord, options?: ParseOptions) {
    // The base writer skips empty lists, so a reference without relationships gets no
    // Relationships child.
    return { Reference: super.deparse(reference, options) }
  }

  static validate(reference: unknown) {
    referenceSchema.parse(reference)
  }
}
const referenceSchema = z.strictObject({
  _type: z.literal('Reference'),
  relationships: optional_objectArray,
  _isUnread: optional_boolean,
})
