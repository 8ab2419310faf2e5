import { z } from 'zod'
import type { Matrix } from '../../model/elementEffects'
import { parseNumberSafely } from '../conversions'
import { optional_number, required_number } from '../fieldSchemas'
import { SaveInfoParser } from '../SaveInfoParser'

/** Records that are stored as one text of numbers, such as "1280,720". */
export class NumberTextParser extends SaveInfoParser {
  /** In the order of the text, with the values of numbers that are missing there. */
  protected static fields: Record<string, number>

  static parse(text: string | undefined) {
    if (!text) return undefined
    const numbers = text.split(',')
    const fields = Object.entries(this.fields).map(([field, missing], index) => [
      field,
      parseNumberSafely(numbers[index], missing),
    ])
    return { _type: this.saveName, ...Object.fromEntries(fields) }
  }

  static deparse(record: Record<string, unknown>): string {
    this.validateInner(record)
    return Object.keys(this.fields)
      .map((field) => record[field])
      .join(',')
  }
}

export class PointParser extends NumberTextParser {
  static saveName = 'Point'
  protected static fields = { x: 0, y: 0 }
}

export class SizeParser extends NumberTextParser {
  static saveName = 'Size'
  protected static fields = { width: 1, height: 1 }

  static validate(record: unknown) {
    sizeSchema.parse(record)
  }
}
const sizeSchema = z.strictObject({ _type: z.literal('Size'), width: optional_number, height: optional_number })

export class RectParser extends NumberTextParser {
  static saveName = 'Rect'
  protected static fields = { left: 0, top: 0, width: 1, height: 1 }

  static validate(record: unknown) {
    rectSchema.parse(record)
  }
}
const rectSchema = z.strictObject({
  _type: z.literal('Rect'),
  left: optional_number,
  top: optional_number,
  width: optional_number,
  height: optional_number,
})

export class MatrixParser extends NumberTextParser {
  static saveName = 'Matrix'
  protected static fields = { m11: 1, m12: 0, m21: 0, m22: 1, offsetX: 0, offsetY: 0 }

  static validate(record: unknown) {
    matrixSchema.parse(record)
  }
}
const matrixSchema = z.strictObject({
  _type: z.literal('Matrix'),
  m11: required_number,
  m12: required_number,
  m21: required_number,
  m22: required_number,
  offsetX: optional_number,
  offsetY: optional_number,
})

export class ThicknessSaveInfoParser extends NumberTextParser {
  static saveName = 'Thickness'
  protected static fields = { left: 0, top: 0, right: 0, bottom: 0 }

  static validate(record: unknown) {
    thicknessSchema.parse(record)
  }
}
const thicknessSchema = z.strictObject({
  _type: z.literal('Thickness'),
  left: required_number,
  top: required_number,
  right: required_number,
  bottom: required_number,
})

export const defaultPoint = { _type: 'Point', x: 0, y: 0 } as const
export const defaultRect = { _type: 'Rect', top: 0, left: 0, width: 1, height: 1 } as const
export const defaultMatrix: Matrix = { _type: 'Matrix', m11: 1, m12: 0, m21: 0, m22: 1, offsetX: 0, offsetY: 0 }
