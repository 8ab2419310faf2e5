import type { ParseOptions } from '../../kernel/ids/ISaveInfoService'
import type { SaveRecord } from '../../model/SaveRecord'
import { getTypeName, parseArraySafely, parseNumberSafely } from '../conversions'
import { SaveInfoParser } from '../SaveInfoParser'
import { keepUnread, type StoredNode } from '../unknownFields'

/** Lengths of dashes and gaps, and where in them a line begins. */
export class DashStyleSaveInfoParser extends SaveInfoParser {
  static saveName = 'DashStyle'

  static parse(node: StoredNode | undefined, { parseService }: ParseOptions = {}): SaveRecord | undefined {
    if (!node) return undefined
    const dashStyle = {
      _type: this.saveName,
      dashes: parseArraySafely(node.Dashes, (item: StoredNode) => parseNumberSafely(item[getTypeName(item)])),
      offset: parseNumberSafely(node.Offset, 0),
    }
    return keepUnread(node, dashStyle, parseService)
  }
}
