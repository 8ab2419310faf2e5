import { z } from 'zod'
import type { SaveRecord } from '../../kernel/base/SaveRecord'
import type { ParseOptions } from '../../kernel/ids/ISaveInfoService'
import { ElementSaveInfoParser } from '../../save-info/elements/ElementSaveInfoParser'
import {
  optional_enums,
  optional_object,
  required_number,
  required_object,
  required_objectArray,
} from '../../save-info/fieldSchemas'
import { anyKind, FieldsParser, listOfAnyKind, member, nested, number } from '../../save-info/FieldsParser'
import { BorderType } from '../../save-info/text/enums'
import { RichTextSaveInfoParser } from '../../save-info/text/RichTextSaveInfoParser'
import { elementParser } from '../elementParser'

export class MaskSegmentSaveInfoParser extends FieldsParser {
  static saveName = 'MaskSegmentSaveInfo'
  protected static fields = { startOffset: number(0), length: number(0) }

  static validate(segment: unknown) {
    segmentSchema.parse(segment)
  }
}

export class TextMaskSaveInfoParser extends FieldsParser {
  static saveName = 'TextMask'
  protected static fields = {
    textMaskSegments: (stored: unknown, options: ParseOptions) =>
      (listOfAnyKind(stored, options) as SaveRecord[]).filter(({ length }) => length > 0),
  }

  static validate(mask: unknown) {
    maskSchema.parse(mask)
  }
}

/** The border is kept for other programs; here texts have none. */
export class TextSaveInfoParser extends elementParser('Text', {
  richText: nested(RichTextSaveInfoParser),
  borderBrush: anyKind,
  borderType: member(BorderType),
  textMask: nested(TextMaskSaveInfoParser),
}) {
  static validate(text: unknown) {
    textSchema.parse(text)
  }
}

const segmentSchema = z.strictObject({
  _type: z.literal('MaskSegmentSaveInfo'),
  startOffset: required_number,
  length: required_number,
  _unknownFields: optional_object,
})

const maskSchema = z.strictObject({
  _type: z.literal('TextMask'),
  textMaskSegments: required_objectArray,
  _unknownFields: optional_object,
})

const textSchema = z.strictObject({
  ...ElementSaveInfoParser.elementValidateSchema,
  _type: z.literal('Text'),
  richText: required_object,
  fill: optional_object,
  borderBrush: optional_object,
  borderType: optional_enums(BorderType),
  textMask: optional_object,
})
