/*
 * Builds the save record of a geometry element. Given fields win over the common element ones, and
 * the type wins over both.
 */
import type { Rect } from '../../../kernel/base/PositionInfo'
import type { SaveRecord } from '../../../kernel/base/SaveRecord'
import { ElementSaveInfoCreator } from '../../../save-info/elements/ElementSaveInfoParser'
import type { GeometryRecords } from './geometryRecords'

export function geometryElementCreator(fields: Rect & GeometryRecords): SaveRecord {
  return { ...ElementSaveInfoCreator(fields), ...fields, _type: 'GeometryElement' }
}
