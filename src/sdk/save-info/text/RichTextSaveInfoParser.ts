import { FieldsParser, listOfAnyKind, member, text } from '../FieldsParser'
import { ArrangingType, SizeToContent } from './enums'

/** A text of several paragraphs. */
export class RichTextSaveInfoParser extends FieldsParser {
  static saveName = 'RichText'
  protected static fields = {
    verticalTextAlignment: text,
    sizeToContent: member(SizeToContent),
    arrangingType: member(ArrangingType),
    textLines: listOfAnyKind,
    /** All characters, for information only. */
    text,
  }
}
