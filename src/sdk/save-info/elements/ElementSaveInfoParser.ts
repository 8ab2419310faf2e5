/*
 * Turns the stored fields that elements share into a record, and makes such records from scratch.
 * Reading is driven by tables that pair a record field with the function that reads its stored
 * value; `parseBase` runs them in two rounds over one record. Effects go through a look-up of
 * their own, so that a kind without a parser survives. `createBase` and `ElementSaveInfoCreator`
 * need no stored node, and differ in their defaults and in the fields they let through.
 */
import type { SaveRecord } from '../../kernel/base/SaveRecord'
import type { ParseOptions } from '../../kernel/ids/ISaveInfoService'
import { uuid } from '../../kernel/utils/uuid'
import { _isNumber, getTypeName, parseArraySafely, parseNumberSafely, toPascal } from '../conversions'
import {
  optional_boolean,
  optional_number,
  optional_object,
  optional_objectArray,
  optional_string,
} from '../fieldSchemas'
import { boolean, type FieldReaders, listOfAnyKind, nested, number, readFields, text } from '../FieldsParser'
import { SaveInfoParser } from '../SaveInfoParser'
import type { StoredNode } from '../unknownFields'
import { MatrixParser, PointParser } from '../values/numberTexts'
import { ElementBehaviorParser, ElementPositionExtensionParser, PptElementSaveInfoParser } from './elementPartParsers'

/**
 * The sign is dropped, so a stored -40 becomes 40. The 10 is also the size that
 * `ElementSaveInfoCreator` falls back to.
 */
const size = (stored: unknown) => Math.abs(parseNumberSafely(stored, 10))

const placeFields: FieldReaders = {
  // A missing or empty id is replaced by a new one, so reading such a node twice gives two
  // different ids.
  id: (stored) => stored || uuid(),
  x: number(0),
  y: number(0),
  width: size,
  height: size,
  isLocked: boolean,
  canClone: boolean,
  hasMask: boolean,
  hyperlink: text,
  showRotateOrigin: boolean,
}

const lookFields: FieldReaders = {
  rotation: number(0),
  rotateOrigin: nested(PointParser),
  transform: nested(MatrixParser),
  elementBehavior: nested(ElementBehaviorParser),
  animations: listOfAnyKind,
  effects: (stored, options) => parseArraySafely(stored, (item: StoredNode) => readEffect(item, options)),
}

/** These are only there when the file has them. */
const rareFields: FieldReaders = {
  elementPositionExtension: nested(ElementPositionExtensionParser),
  pptElement: nested(PptElementSaveInfoParser),
}

/** What all elements have in common. Each type's parser starts from `parseBase`. */
export class ElementSaveInfoParser extends SaveInfoParser {
  /** The fields of each type's own schema start with these. */
  static elementValidateSchema = {
    id: optional_string,
    x: optional_number,
    y: optional_number,
    width: optional_number,
    height: optional_number,
    rotation: optional_number,
    rotateOrigin: optional_object,
    transform: optional_object,
    elementBehavior: optional_object,
    style: optional_object,
    elementPositionExtension: optional_object,
    pptElement: optional_object,
    _unknownFields: optional_object,
    isLocked: optional_boolean,
    canClone: optional_boolean,
    showRotateOrigin: optional_boolean,
    hasMask: optional_boolean,
    _isSpecialElement: optional_boolean,
    animations: optional_objectArray,
    effects: optional_objectArray,
    hyperlink: optional_string,
  }

  static parseBase(node: StoredNode, options: ParseOptions = {}): SaveRecord {
    // `_type` is provisional: a type's own parser puts its name over it, as
    // `UnknownElementSaveInfoParser` does.
    const element: SaveRecord = { _type: 'Element', ...readFields(node, placeFields, options) }
    // Stored names are in Pascal case, so `pptElement` is looked up as `PptElement`. Just
    // undefined counts as absent; a null or empty value still reaches its reader.
    const rare = Object.entries(rareFields).filter(([field]) => node[toPascal(field)] !== undefined)
    return readFields(node, { ...lookFields, ...Object.fromEntries(rare) }, options, element)
  }

  /**
   * Given fields are spread last and win over the defaults, even when their value is undefined.
   * Width and height start at 0 here, not at 10.
   */
  static createBase(fields: SaveRecord = {}): SaveRecord {
    return {
      _type: 'Element',
      id: uuid(),
      x: 0,
      y: 0,
      width: 0,
      height: 0,
      rotation: 0,
      rotateOrigin: { _type: 'Point', x: 0.5, y: 0.5 },
      isLocked: false,
      canClone: false,
      hasMask: false,
      showRotateOrigin: false,
      effects: [],
      ...fields,
    }
  }
}

/** A kind without a parser comes back as it was. */
function readEffect(item: StoredNode, options: ParseOptions): SaveRecord | undefined {
  const kind = getTypeName(item)
  // Without a parse service there is nothing to ask, so the item goes straight to `parseInner`.
  // With one, {Spark: {Size: '3'}} of an unregistered kind becomes {_type: 'Spark',
  // _unknownFields: {Size: '3'}}.
  if (options.parseService && !options.parseService.saveInfo.get(kind, options))
    return { _type: kind, _unknownFields: item[kind] }
  return SaveInfoParser.parseInner(item, options)
}

/** The common fields of a new element. */
export function ElementSaveInfoCreator(fields: SaveRecord): SaveRecord {
  const { id, x, y, width, height, rotation, transform, elementBehavior, rotateOrigin } = fields
  // Fields not named here, such as `effects` and `style`, are left out. A width of -40 becomes 40,
  // and 0 stays 0. In the nested parts `_type` follows the spread, so the given part can't change
  // it.
  return {
    _type: 'Element',
    id: id || uuid(),
    x: _isNumber(x) ? x : 0,
    y: _isNumber(y) ? y : 0,
    width: _isNumber(width) ? Math.abs(width) : 10,
    height: _isNumber(height) ? Math.abs(height) : 10,
    rotation: rotation ?? 0,
    transform: transform && { ...transform, _type: 'Matrix' },
    isLocked: fields.isLocked ?? false,
    canClone: fields.canClone ?? false,
    animations: fields.animations,
    hyperlink: fields.hyperlink,
    hasMask: fields.hasMask ?? false,
    elementBehavior: elementBehavior && { ...elementBehavior, _type: 'ElementBehavior' },
    rotateOrigin: rotateOrigin ? { ...rotateOrigin, _type: 'Point' } : { _type: 'Point', x: 0.5, y: 0.5 },
    showRotateOrigin: fields.showRotateOrigin ?? false,
  }
}
