/*
 * Reads the smaller records that hang on an element: its playback behaviour, its anchoring and its
 * flip. The classes are mostly tables of readers that `FieldsParser` works through, and
 * `ElementSaveInfoParser` nests them in its own tables. Just the behaviour brings a validation of
 * its own.
 */
import { z } from 'zod'
import { optional_object, required_boolean, required_number } from '../fieldSchemas'
import { boolean, FieldsParser, member, nested, number } from '../FieldsParser'
import { HorizontalAlignment, VerticalAlignment } from '../values/enums'
import { SizeParser } from '../values/numberTexts'

/** How a media element plays. */
export class ElementBehaviorParser extends FieldsParser {
  static saveName = 'ElementBehavior'
  protected static fields = {
    isLoopPlay: boolean,
    isAutoPlay: boolean,
    isCrossSlidePlay: boolean,
    stopPlayPageNumber: number(0),
  }

  static validate(behavior: unknown) {
    behaviorSchema.parse(behavior)
  }
}
/**
 * Stricter than the glow's schema: the three switches and the page number must be there, and null
 * or an empty text fails for them. Add a field here as well as in the table, or records that hold
 * it are rejected.
 */
const behaviorSchema = z.strictObject({
  _type: z.literal('ElementBehavior'),
  isLoopPlay: required_boolean,
  isAutoPlay: required_boolean,
  isCrossSlidePlay: required_boolean,
  stopPlayPageNumber: required_number,
  _unknownFields: optional_object,
})

/** Where an element stays when its slide changes its size. */
export class ElementPositionExtensionParser extends FieldsParser {
  static saveName = 'ElementPositionExtension'
  protected static fields = {
    horizontalAlign: member(HorizontalAlignment),
    verticalAlign: member(VerticalAlignment),
    offsetX: number(),
    offsetY: number(),
    slideSize: nested(SizeParser),
  }
}

/** The flip of an element that came from a presentation file. */
export enum EMirrorType {
  HorizontalMirror = 'HorizontalMirror',
  VerticalMirror = 'VerticalMirror',
  HorizontalAndVerticalMirror = 'HorizontalAndVerticalMirror',
}

export class PptElementSaveInfoParser extends FieldsParser {
  static saveName = 'PptElement'
  protected static fields = { mirrorType: member(EMirrorType) }
}
