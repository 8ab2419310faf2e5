import { RichTextSaveInfoParser } from '../text/RichTextSaveInfoParser'

/** The speaker's note: a rich text under another name. */
export class SlideNoteSaveInfoParser extends RichTextSaveInfoParser {
  static saveName = 'Note'
}
