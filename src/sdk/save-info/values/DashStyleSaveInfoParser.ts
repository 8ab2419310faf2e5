import { getTypeName, parseArraySafely, parseNumberSafely } from '../conversions'
import { FieldsParser, number } from '../FieldsParser'
import type { StoredNode } from '../unknownFields'

/** Lengths of dashes and gaps, and where in them a line begins. */
export class DashStyleSaveInfoParser extends FieldsParser {
  static saveName = 'DashStyle'
  protected static fields = {
    dashes: (stored: unknown) =>
      parseArraySafely(stored, (item: StoredNode) => parseNumberSafely(item[getTypeName(item)])),
    offset: number(0),
  }
}
