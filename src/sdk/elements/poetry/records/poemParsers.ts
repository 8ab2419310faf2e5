/*
 * Reads poem pages from stored nodes, writes them back and validates them. The page parser takes
 * the general element fields from its base class and the rest from a table of field readers. Its
 * lists of lines lead to the line parser, which in turn reads masks and annotations, and an
 * annotation reads its own editor. The parts are made by one factory, while the page has a class
 * of its own because it also changes what is written.
 */
import { z } from 'zod'
import type { ParseOptions } from '../../../kernel/ids/ISaveInfoService'
import { colorBrushCreator } from '../../../model/brushes'
import type { SaveRecord } from '../../../kernel/base/SaveRecord'
import { parseArraySafely } from '../../../save-info/conversions'
import { ElementSaveInfoParser } from '../../../save-info/elements/ElementSaveInfoParser'
import { anyKind, boolean, type FieldReaders, nested, number, readFields, text } from '../../../save-info/FieldsParser'
import {
  optional_boolean,
  optional_number,
  optional_object,
  optional_objectArray,
  optional_string,
} from '../../../save-info/fieldSchemas'
import { SaveInfoParser } from '../../../save-info/SaveInfoParser'
import { RichTextSaveInfoParser } from '../../../save-info/text/RichTextSaveInfoParser'
import type { StoredNode } from '../../../save-info/unknownFields'

/** A record inside a poem page. `saveName` is where its parser is found, `kind` what the record is called. */
function poemPartParser(saveName: string, kind: string, fields: FieldReaders, schema?: z.ZodRawShape) {
  // The strict object rejects keys that the schema doesn't name, and a record of another kind.
  const record = schema && z.strictObject({ _type: z.literal(kind), ...schema })
  // Every call returns a class of its own, whose static members close over the arguments.
  return class extends SaveInfoParser {
    static saveName = saveName
    static kind = kind
    /**
     * Uses the arguments of the factory rather than 'this', because listOfParts takes parse off
     * its class and calls it bare.
     */
    static parse(node: StoredNode, options: ParseOptions = {}): SaveRecord {
      return readFields(node, fields, options, { _type: kind })
    }
    /**
     * Without a schema there is nothing to check, and whatever comes in passes. Otherwise zod
     * throws on a mismatch.
     */
    static validate(part: unknown) {
      record?.parse(part)
    }
  }
}

/** Items of other kinds are left out. */
const listOfParts =
  ({ kind, parse }: ReturnType<typeof poemPartParser>): FieldReaders[string] =>
  (stored, options) =>
    parseArraySafely(stored, (item: StoredNode) => item[kind] && parse(item[kind] as StoredNode, options))

/**
 * Stands before the parsers that use it, since these constants are read as soon as the module
 * runs. The same order holds for the annotation editor, the annotation and the line.
 */
const MaskParser = poemPartParser(
  'MaskDataSaveInfo',
  'MaskDataSaveInfo',
  { startOffset: number(0), length: number(0) },
  { startOffset: optional_number, length: optional_number },
)

const AnnotationEditorParser = poemPartParser(
  'AnnotationEditor',
  'AnnotationEditor',
  { isVisible: boolean, editorWidth: number(0), richText: nested(RichTextSaveInfoParser) },
  { isVisible: optional_boolean, editorWidth: optional_number, richText: optional_object },
)

const AnnotationParser = poemPartParser(
  'AnnotationDataSaveInfo',
  'AnnotationDataSaveInfo',
  { startOffset: number(0), length: number(0), annotationEditor: nested(AnnotationEditorParser) },
  { startOffset: optional_number, length: optional_number, annotationEditor: optional_object },
)

/**
 * The two names differ. Lists find a line by the second one, so its spelling has to match the
 * stored tag exactly. No schema is given, so validate accepts any line.
 */
const LineParser = poemPartParser('ClasssicalWorksEditor', 'ClasssiWorksEditorSaveInfo', {
  editorWidth: number(0),
  richText: nested(RichTextSaveInfoParser),
  maskData: listOfParts(MaskParser),
  annotationData: listOfParts(AnnotationParser),
  text,
})

/**
 * One reader serves all four lists of the page.
 */
const lines = listOfParts(LineParser)

/**
 * A new field of the page needs a reader here and an entry in the schema below, which is strict
 * about unknown keys.
 */
const fields: FieldReaders = {
  author: text,
  authorIntroduction: text,
  authorWiki: text,
  classicalWorksState: text,
  content: text,
  isTitleIntroductionShow: boolean,
  isAnthorIntroductionShow: boolean,
  title: text,
  worksIntroduction: text,
  wiki: text,
  audio: boolean,
  translation: text,
  editors: lines,
  translationOriginalEditors: lines,
  translationExpandEditors: lines,
  translationPackUpEditors: lines,
  themeBrush: anyKind,
  keyPointBrush: anyKind,
  backgroundId: text,
  kind: text,
  dynasty: text,
  workId: text,
  componentId: text,
  componentName: text,
}

const schema = z.strictObject({
  ...ElementSaveInfoParser.elementValidateSchema,
  _type: z.literal('ClassicalWorkElement'),
  author: optional_string,
  authorIntroduction: optional_string,
  authorWiki: optional_string,
  classicalWorksState: optional_string,
  content: optional_string,
  isTitleIntroductionShow: optional_boolean,
  isAnthorIntroductionShow: optional_boolean,
  title: optional_string,
  worksIntroduction: optional_string,
  wiki: optional_string,
  audio: optional_boolean,
  translation: optional_string,
  editors: optional_objectArray,
  translationOriginalEditors: optional_objectArray,
  translationExpandEditors: optional_objectArray,
  translationPackUpEditors: optional_objectArray,
  themeBrush: optional_object,
  keyPointBrush: optional_object,
  backgroundId: optional_string,
  kind: optional_string,
  dynasty: optional_string,
  workId: optional_string,
  componentId: optional_string,
  componentName: optional_string,
})

/** Pages can be written with brushes that carry more than a colour. */
const plainBrush = (brush?: SaveRecord) => brush && colorBrushCreator(brush.color)

/**
 * Unlike the parts, it relies on 'this' for its name and its base fields, so parse has to be
 * called on the class.
 */
class PoemPageParser extends ElementSaveInfoParser {
  static saveName = 'ClassicalWorkElement'

  static parse(node: StoredNode, options: ParseOptions = {}): SaveRecord {
    const page = { ...this.parseBase(node, options), ...readFields(node, fields, options), _type: this.saveName }
    // Its slide has a background of its own.
    return { ...page, _isSpecialElement: true }
  }

  /**
   * The brushes are taken out and rebuilt from their colour alone; one that is missing stays
   * undefined. Audio is written as false whatever the page holds, so a page doesn't reopen with it
   * on.
   */
  static deparse({ themeBrush, keyPointBrush, ...page }: SaveRecord, options?: ParseOptions) {
    return super.deparse(
      { ...page, themeBrush: plainBrush(themeBrush), keyPointBrush: plainBrush(keyPointBrush), audio: false },
      options,
    )
  }

  /**
   * Throws a zod error when the page doesn't fit, and returns nothing when it does.
   */
  static validate(page: unknown) {
    schema.parse(page)
  }
}

/**
 * The page comes with the parsers of its parts, so that a component can hand them over together as
 * its saveInfoParser.
 */
export const ClassicalWorkElementSaveInfoParser = [
  PoemPageParser,
  LineParser,
  MaskParser,
  AnnotationParser,
  AnnotationEditorParser,
]
