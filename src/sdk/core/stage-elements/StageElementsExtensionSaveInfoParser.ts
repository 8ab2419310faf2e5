/*
 * Translates the extension between its stored form, with `Elements`, and the record its model is
 * built from. The elements themselves go through their own parser, which hands back separately
 * what it couldn't read.
 */
import type { SaveRecord } from '../../kernel/base/SaveRecord'
import type { ParseOptions } from '../../kernel/ids/ISaveInfoService'
import { ElementsSaveInfoParser } from '../../save-info/elements/ElementsSaveInfoParser'
import { SaveInfoParser } from '../../save-info/SaveInfoParser'
import { keepUnread, type StoredNode } from '../../save-info/unknownFields'

export class StageElementsExtensionSaveInfoParser extends SaveInfoParser {
  static saveName = 'StageElementsExtension'

  static parse(node: StoredNode, options: ParseOptions = {}): SaveRecord {
    // A missing or malformed list counts as empty.
    const list = Array.isArray(node.Elements) ? node.Elements : []
    const { elements, unknownElements } = ElementsSaveInfoParser.parse(list, options)!
    const extension = { _type: this.saveName, elements, _unknownElements: unknownElements }
    return keepUnread(node, extension, options.parseService)
  }

  static deparse({ elements = [], _unknownElements, ...extension }: SaveRecord, options?: ParseOptions) {
    const stored = ElementsSaveInfoParser.deparse(elements, _unknownElements, options)
    // `Elements` comes after the spread and so has the last word; unread elements follow the
    // readable ones.
    return { ...super.deparse(extension, options), Elements: [...stored.elements, ...stored.unknownElements] }
  }
}
