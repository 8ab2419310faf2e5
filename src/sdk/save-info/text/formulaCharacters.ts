/*
 * Creates formulas and reads and writes them as single characters of a text. A character record
 * wraps the formula as its content, and its parser picks the formula parser by the kind of that
 * content, both when reading and when writing. The two kinds of formula share their fields, their
 * handling of missing numbers and their validation through FormulaParser. A formula is validated
 * before it is written, not when it is read.
 */
import { z } from 'zod'
import type { SaveRecord } from '../../kernel/base/SaveRecord'
import type { ParseOptions } from '../../kernel/ids/ISaveInfoService'
import { uuid } from '../../kernel/utils/uuid'
import { colorBrushCreator } from '../../model/brushes'
import { getTypeName, string2boolean } from '../conversions'
import { optional_boolean, optional_number, optional_object, optional_string, required_string } from '../fieldSchemas'
import { anyKind, boolean, FieldsParser, nested, text } from '../FieldsParser'
import { isKeyedNode, type StoredNode } from '../unknownFields'
import { PointParser } from '../values/numberTexts'

type FormulaKind = 'MathFormula' | 'ChemicalFormula'

interface NewFormula {
  type: FormulaKind
  mathML: string
  /** A CSS colour, black when left out. */
  color?: string
  width?: number
  height?: number
}

/**
 * Each call draws a new id, so two formulas made from the same options are still different
 * elements.
 */
export function createFormulaData({ type, color = 'rgb(0, 0, 0)', width = 0, height = 0, mathML }: NewFormula) {
  return {
    _type: type,
    canClone: false,
    foreground: colorBrushCreator(color),
    hasMask: false,
    height,
    id: uuid(),
    isLocked: false,
    mathML,
    rotateOrigin: { _type: 'Point', x: 0.5, y: 0.5 },
    rotation: 0,
    width,
    x: 0,
    y: 0,
  }
}

/** A formula that stands in a text like a character. */
export function ElementRootCharSaveInfoCreator(options: NewFormula): SaveRecord {
  // The size here doesn't follow the options: a width of 100 goes into the content, and this text
  // stays "0,0".
  return {
    content: createFormulaData(options),
    logicalCenter: '0,0',
    size: '0,0',
    _type: 'ElementRootCharSaveInfo',
  }
}

/** A missing number is NaN in memory, and missing again in the file. */
const plainNumber = (stored: unknown) => Number(stored)

class FormulaParser extends FieldsParser {
  protected static fields = {
    canClone: boolean,
    hasMask: boolean,
    isLocked: boolean,
    foreground: anyKind,
    height: plainNumber,
    width: plainNumber,
    x: plainNumber,
    y: plainNumber,
    rotation: plainNumber,
    id: text,
    mathML: text,
    rotateOrigin: nested(PointParser),
    // A text or a list in this place gives undefined. Of a proper node the level stays as stored,
    // and the other child becomes a boolean.
    saveInfoMetadata: (stored: unknown) =>
      isKeyedNode(stored)
        ? { importanceLevel: stored.ImportanceLevel, supportsFallback: string2boolean(stored.SupportsFallback) }
        : undefined,
  }

  static deparse(formula: SaveRecord, options?: ParseOptions) {
    // Number(undefined) is NaN, so a formula stored without Width gets NaN and must lose it again
    // here. Number.isNaN is false for texts, whereas the global isNaN would also drop mathML.
    const known = Object.entries(formula).filter(([, value]) => !Number.isNaN(value))
    return super.deparse(Object.fromEntries(known), options)
  }

  static validate(formula: unknown) {
    // Throws on the first call with a bad record. The parsed copy is ignored, so the record itself
    // isn't changed.
    formulaSchema.parse(formula)
  }
}
/**
 * Strict, so a field that isn't listed makes validation fail. A field added to FormulaParser or
 * createFormulaData has to be added here too.
 */
const formulaSchema = z.strictObject({
  _type: z.enum(['MathFormula', 'ChemicalFormula']),
  mathML: required_string,
  id: optional_string,
  canClone: optional_boolean,
  hasMask: optional_boolean,
  isLocked: optional_boolean,
  foreground: optional_object,
  height: optional_number,
  width: optional_number,
  x: optional_number,
  y: optional_number,
  rotation: optional_number,
  rotateOrigin: optional_object,
  saveInfoMetadata: optional_object,
  _unknownFields: optional_object,
})

/** A formula without a place of its own. Types whose records hold formulas list both parsers. */
export class MathFormulaParser extends FormulaParser {
  static saveName = 'MathFormula'
}
export class ChemicalFormulaParser extends FormulaParser {
  static saveName = 'ChemicalFormula'
}
const formulaParsers = [MathFormulaParser, ChemicalFormulaParser]
/**
 * Without a kind nothing matches, and the callers then leave the content as it is.
 */
const formulaParserOf = (kind?: string) => formulaParsers.find(({ saveName }) => saveName === kind)

export class ElementRootCharSaveInfoParser extends FieldsParser {
  static saveName = 'ElementRootCharSaveInfo'
  protected static fields = {
    content: (stored: unknown, options: ParseOptions) => {
      // For { MathFormula: node } the kind is "MathFormula", and the node under that name goes to
      // its parser.
      const kind = getTypeName(stored)
      // What isn't a formula stays in its stored form.
      return formulaParserOf(kind)?.parse((stored as StoredNode)[kind] as StoredNode, options) ?? stored
    },
    logicalCenter: text,
    size: text,
  }

  static deparse({ content, ...character }: SaveRecord, options?: ParseOptions) {
    const parser = formulaParserOf(content?._type)
    // Skipped for content that isn't a formula, since there is no schema for its stored form.
    parser?.validateInner(content)
    const stored = parser ? { [parser.saveName]: parser.deparse(content, options) } : content
    // Content is taken out of the character above so that the base class doesn't write it again.
    // Where there is none, the name is left out instead of being stored as undefined.
    return { ...(stored && { Content: stored }), ...super.deparse(character, options) }
  }
}
