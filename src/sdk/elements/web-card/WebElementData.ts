import { pick } from 'lodash-es'
import type { SaveRecord } from '../../kernel/base/SaveRecord'
import { ElementData } from '../../model/ElementData'
import { EFieldType, fieldType } from '../../model/fieldType'
import { ElementSaveInfoCreator } from '../../save-info/elements/ElementSaveInfoParser'

const { session } = EFieldType

class WebElementState {
  @fieldType(session) static ctrlRatioLocked = true
}

class WebElementAttributes {
  @fieldType(session) static ctrlEdgeResize = false
  @fieldType(session) static ctrlCanAddElementMask = false
}

/** Elements whose content comes from a page of the web: they are resized as a whole. */
export class WebElementData<OwnFields extends object = object> extends ElementData<OwnFields> {
  static StateField: object = WebElementState
  static AttributeField: object = WebElementAttributes
}

/** Makes the record of a new card, which is laid out for its own size. `ownFields` names what its type adds. */
export function newCard(type: string, fields: SaveRecord, ownFields: readonly string[]): SaveRecord {
  const element = ElementSaveInfoCreator(fields)
  const { width: originWidth, height: originHeight } = element
  return { ...element, originWidth, originHeight, ...pick(fields, ownFields), _type: type }
}

/**
 * Adds the size that a card is laid out for, which the file doesn't keep: `layoutWidth`, which is that of a new card,
 * and a height that gives the card its proportions.
 */
export function withLayoutSize(record: SaveRecord, layoutWidth: number): SaveRecord {
  if (record.originWidth) return record
  const proportion = record.height / record.width || 1
  return { ...record, originWidth: layoutWidth, originHeight: layoutWidth * proportion }
}
