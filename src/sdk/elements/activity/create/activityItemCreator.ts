/*
 * Builds the record of an activity's item from given fields, with a default place and size.
 */
import type { SaveRecord } from '../../../kernel/base/SaveRecord'
import { ElementSaveInfoCreator } from '../../../save-info/elements/ElementSaveInfoParser'

const defaultSize = { width: 267, height: 67 }

/** The record of a new item. */
export function activityItemCreator(fields: SaveRecord = {}): SaveRecord {
  // Later entries win, so the type is fixed. A width or height of 0 takes the default, too.
  return {
    ...fields,
    ...ElementSaveInfoCreator(fields),
    x: fields.x ?? 0,
    y: fields.y ?? 0,
    width: fields.width || defaultSize.width,
    height: fields.height || defaultSize.height,
    _type: 'ActivityItem',
  }
}
