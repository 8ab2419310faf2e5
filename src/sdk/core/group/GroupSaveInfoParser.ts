/*
 * Translates a group between its stored node and the record that its model uses. The members go
 * through the parser for element lists in both directions, and those it can't read travel along in
 * a separate list, so that saving doesn't lose them.
 */
import { z } from 'zod'
import type { SaveRecord } from '../../kernel/base/SaveRecord'
import type { ParseOptions } from '../../kernel/ids/ISaveInfoService'
import { ElementSaveInfoParser } from '../../save-info/elements/ElementSaveInfoParser'
import { ElementsSaveInfoParser } from '../../save-info/elements/ElementsSaveInfoParser'
import { optional_objectArray } from '../../save-info/fieldSchemas'
import { keepUnread, type StoredNode } from '../../save-info/unknownFields'

export class GroupSaveInfoParser extends ElementSaveInfoParser {
  static saveName = 'Group'

  static parse(node: StoredNode, options: ParseOptions = {}): SaveRecord {
    // A node without a proper list becomes a group without members instead of failing.
    const list = Array.isArray(node.Elements) ? node.Elements : []
    const { elements, unknownElements } = ElementsSaveInfoParser.parse(list, options)!
    const group = {
      ...this.parseBase(node, options),
      _type: 'Group',
      elements,
      _unknownElements: unknownElements,
    }
    return keepUnread(node, group, options.parseService)
  }

  static deparse({ elements = [], _unknownElements, ...group }: SaveRecord, options?: ParseOptions) {
    const members = ElementsSaveInfoParser.deparse(elements, _unknownElements, options)
    // Both lists end up in the one stored field, the unread members after the others.
    return { ...super.deparse(group, options), Elements: [...members.elements, ...members.unknownElements] }
  }

  static validate(group: unknown) {
    groupSchema.parse(group)
  }
}
/**
 * Strict, so a key that isn't listed makes validate throw. A new stored field of groups has to be
 * added here too.
 */
const groupSchema = z.strictObject({
  ...ElementSaveInfoParser.elementValidateSchema,
  _type: z.literal('Group'),
  elements: optional_objectArray,
  _unknownElements: optional_objectArray,
})
