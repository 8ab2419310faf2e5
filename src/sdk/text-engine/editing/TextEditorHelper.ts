import { CreateTailRect, GetRunBoundsBySegmentFromParagraph, OptimizeRects } from '../layout/documentBounds'
import { GetParagraphSaveInfo } from '../saving/paragraphSaveInfo'
import { GetParagraphIndexBySegment } from '../text/paragraphIndexes'
import { PreHandleNewLine } from '../text/TextUtil'
import { CalculateIndent, IsSegmentInvalid, PreHandleNewLineByString } from '../values/paragraphHelpers'
import { GetParagraphSelectedIndexes, IsMaxIndent, IsMinIndent, IsWidthEnoughToIndent } from './indentLimits'
import { ParseRichText, ParseTextDirectly, PasteText } from './pasteText'
import { UpdateCaretOffsetIsAtParagraphStart } from './UpdateCaretOffsetIsAtParagraphStart'

/** The operations that the owners of editors share. Within the engine, import them from their own modules. */
export const TextEditorHelper = {
  PreHandleNewLine,
  PreHandleNewLineByString,
  IsSegmentInvalid,
  GetRunBoundsBySegmentFromParagraph,
  CreateTailRect,
  OptimizeRects,
  CalculateIndent,
  GetParagraphIndexBySegment,
  GetParagraphSelectedIndexes,
  IsWidthEnoughToIndent,
  IsMaxIndent,
  IsMinIndent,
  UpdateCaretOffsetIsAtParagraphStart,
  GetParagraphSaveInfo,
  PasteText,
  ParseTextDirectly,
  ParseRichText,
}
