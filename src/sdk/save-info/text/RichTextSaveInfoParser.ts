import { FieldsParser, listOfAnyKind, text } from '../FieldsParser'

/** A text of several paragraphs. */
export class RichTextSaveInfoParser extends FieldsParser {
  static saveName = 'RichText'
  protected static fields = {
    verticalTextAlignment: text,
    sizeToContent: text,
    arrangingType: text,
    textLines: listOfAnyKind,
    /** All characters, for information only. */
    text,
  }
}
