/*
 * Describes, for each kind of activity, how its configuration and the parts of it are stored. A
 * class gives a `saveName` and a map from record fields to the converters that read them, and
 * `FieldsParser` does the work with these. Only the categories of Classify need code for writing,
 * because their items are wrapped under another name. Renaming a field or a `saveName` changes
 * what is found in stored activities.
 */
import type { SaveRecord } from '../../../kernel/base/SaveRecord'
import type { ParseOptions } from '../../../kernel/ids/ISaveInfoService'
import { parseArraySafely } from '../../../save-info/conversions'
import { boolean, FieldsParser, listOfAnyKind, member, nested, number, text } from '../../../save-info/FieldsParser'
import { RichTextSaveInfoParser } from '../../../save-info/text/RichTextSaveInfoParser'
import type { StoredNode } from '../../../save-info/unknownFields'

/**
 * Ten seconds, shared by the judge and choice configurations for their `interval`.
 */
const defaultIntervalMs = 10000

// Classify

export class ClassifyItemSaveInfoParser extends FieldsParser {
  static saveName = 'ClassifyItem'
  protected static fields = { id: text, name: text }
}

/** The items of a category are stored as "Item". */
export class ClassifySaveInfoParser extends FieldsParser {
  static saveName = 'Classify'
  protected static fields = {
    id: text,
    name: text,
    // Each entry is unwrapped first: from { Item: { ... } } only the inner node goes to the item
    // parser.
    items: (stored: unknown, options: ParseOptions) =>
      parseArraySafely(stored, ({ Item }: StoredNode) => ClassifyItemSaveInfoParser.parse(Item as StoredNode, options)),
  }

  /**
   * Undoes the unwrapping. The base class writes an entry as { ClassifyItem: x }, which becomes {
   * Item: x } here. A category without items gets an empty list.
   */
  static deparse(category: SaveRecord, options?: ParseOptions) {
    const written = super.deparse(category, options)
    const items: StoredNode[] = written.Items ?? []
    return { ...written, Items: items.map((item) => ({ Item: item.ClassifyItem })) }
  }
}

export class ClassifyConfigSaveInfoParser extends FieldsParser {
  static saveName = 'ClassifyConfig'
  protected static fields = {
    classifies: listOfAnyKind,
    classifyActivityMode: member({ Classical: 'Classical', Fighting: 'Fighting' }),
  }
}

// Gap filling

export class FillingItemSaveInfoParser extends FieldsParser {
  static saveName = 'FillingItem'
  protected static fields = { name: text, id: text }
}

export class FillingContentSaveInfoParser extends FieldsParser {
  static saveName = 'FillingContent'
  protected static fields = { items: listOfAnyKind, tieNumber: number() }
}

export class PlainContentSaveInfoParser extends FieldsParser {
  static saveName = 'PlainContent'
  protected static fields = { text }
}

export class ParagraphSaveInfoParser extends FieldsParser {
  static saveName = 'Paragraph'
  protected static fields = { contents: listOfAnyKind }
}

/**
 * Used directly by the gap filling configuration below, which is why it needn't be exported.
 */
class StemSaveInfoParser extends FieldsParser {
  static saveName = 'Stem'
  protected static fields = { id: text, paragraphs: listOfAnyKind }
}

export class GapFillingConfigSaveInfoParser extends FieldsParser {
  static saveName = 'GapFillingConfig'
  protected static fields = {
    stem: (stored: unknown, options: ParseOptions) => {
      // An empty stem stops the parsing with an error, so no record comes out that lacks its text.
      if (!stored) throw new Error('The gap filling has no text.')
      return StemSaveInfoParser.parse(stored as StoredNode, options)
    },
    invalidItems: listOfAnyKind,
  }
}

// Text match

export class TextMatchItemSaveInfoParser extends FieldsParser {
  static saveName = 'TextMatchItem'
  /**
   * `id` names the container and `matchId` its material. During play, equal ids mark a material
   * without a container; `isInvalid` isn't consulted for that.
   */
  protected static fields = { id: text, text, matchId: text, matchText: text, isInvalid: boolean }
}

export class TextMatchConfigSaveInfoParser extends FieldsParser {
  static saveName = 'TextMatchConfig'
  protected static fields = { matchItems: listOfAnyKind }
}

// Group competition

export class GroupCompetitionItemSaveInfoParser extends FieldsParser {
  static saveName = 'GroupCompetitionItem'
  protected static fields = { id: text, isCorrect: boolean, text }
}

export class GroupCompetitionConfigSaveInfoParser extends FieldsParser {
  static saveName = 'GroupCompetitionConfig'
  /**
   * Theme and difficulty are taken as plain text, not checked against a set of names as
   * `classifyActivityMode` is.
   */
  protected static fields = { interactiveTheme: text, difficulty: text, items: listOfAnyKind }
}

// Judge

export class JudgeItemSaveInfoParser extends FieldsParser {
  static saveName = 'JudgeItem'
  protected static fields = { answer: boolean, text, contents: listOfAnyKind }
}

export class JudgeConfigSaveInfoParser extends FieldsParser {
  static saveName = 'JudgeConfig'
  protected static fields = { interval: number(defaultIntervalMs), theme: text, judgeItems: listOfAnyKind }
}

// Choice

export class OptionItemSaveInfoParser extends FieldsParser {
  static saveName = 'OptionItem'
  /**
   * `nested` ties the option to the rich text parser, whereas the lists leave the kind of their
   * entries open.
   */
  protected static fields = { answer: boolean, option: nested(RichTextSaveInfoParser) }
}

export class ChoiceQuestionSaveInfoParser extends FieldsParser {
  static saveName = 'ChoiceQuestion'
  protected static fields = { optionItems: listOfAnyKind, title: nested(RichTextSaveInfoParser) }
}

export class ChoiceActivityConfigSaveInfoParser extends FieldsParser {
  static saveName = 'ChoiceActivityConfig'
  /**
   * The interval and theme apply to the whole activity; a question holds just its title and
   * options.
   */
  protected static fields = { choiceQuestions: listOfAnyKind, interval: number(defaultIntervalMs), theme: text }
}
