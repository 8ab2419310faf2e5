import type { ParagraphBase } from '../layout/ParagraphBase'
import type { TextArea } from './TextArea'
import type { LineRenderData } from '../layout/lineRecords'
import type { Char } from '../text/chars'
import { CaretOffset } from '../text/offsets'
import type { List } from '../values/collections'
import { CaretMoveType } from '../values/enums'
import { Point } from '../values/geometry'
import { UpdateCaretOffsetIsAtParagraphStart } from './UpdateCaretOffsetIsAtParagraphStart'

/** The parts of an editor that know its text and its lines. */
export type EditedText = Pick<TextArea, 'DocumentManager' | 'RenderManager'>

/** What ends a word. A run of ideographs is one word. */
export const PunctuationAndSpaceRegex = /[\p{P}|\s]/u

/** The keys of the arrows, by the way they go through the text in each arrangement. */
const arrows = {
  Horizontal: { Left: 'PrevCharacter', Right: 'NextCharacter', Up: 'PrevLine', Down: 'NextLine' },
  Vertical: { Left: 'NextLine', Right: 'PrevLine', Up: 'PrevCharacter', Down: 'NextCharacter' },
  Mongolian: { Left: 'PrevLine', Right: 'NextLine', Up: 'PrevCharacter', Down: 'NextCharacter' },
} as const

/**
 * Where the caret goes. Nothing here moves it. Without `force`, a step by one char from a selection gives the end of
 * the selection on that side, and a step by one line from the outermost line gives the caret as it is.
 */
export class CaretNavigation {
  GetNewCaretOffset(text: EditedText, moveType: CaretMoveType): CaretOffset {
    const caret = this.GetNewCaretOffsetWhenUnSupport(text, moveType)
    if (caret) return caret
    switch (moveType) {
      case CaretMoveType.Left:
        return this.GetLeftCaretOffset(text)
      case CaretMoveType.Right:
        return this.GetRightCaretOffset(text)
      case CaretMoveType.Up:
        return this.GetUpCaretOffset(text)
      case CaretMoveType.Down:
        return this.GetDownCaretOffset(text)
      case CaretMoveType.LeftByWord:
        return this.GetPrevWordCaretOffset(text)
      case CaretMoveType.RightByWord:
        return this.GetNextWordCaretOffset(text)
      case CaretMoveType.LineStart:
        return this.GetLineStartCaretOffset(text)
      case CaretMoveType.LineEnd:
        return this.GetLineEndCaretOffset(text)
      case CaretMoveType.DocumentStart:
        return this.GetDocumentStartCaretOffset()
      case CaretMoveType.DocumentEnd:
        return this.GetDocumentEndCaretOffset(text)
      default:
        return currentCaret(text)
    }
  }

  /** Columns know the four arrows only. */
  GetNewCaretOffsetWhenUnSupport(text: EditedText, moveType: CaretMoveType): CaretOffset | undefined {
    const isArrow = moveType >= CaretMoveType.Left && moveType <= CaretMoveType.Down
    return isArrow || text.DocumentManager.ArrangingType === 'Horizontal' ? undefined : currentCaret(text)
  }

  GetLeftCaretOffset(text: EditedText) {
    return this.followArrow(text, 'Left')
  }

  GetRightCaretOffset(text: EditedText) {
    return this.followArrow(text, 'Right')
  }

  GetUpCaretOffset(text: EditedText) {
    return this.followArrow(text, 'Up')
  }

  GetDownCaretOffset(text: EditedText) {
    return this.followArrow(text, 'Down')
  }

  private followArrow(text: EditedText, arrow: 'Left' | 'Right' | 'Up' | 'Down'): CaretOffset {
    const ways = arrows[text.DocumentManager.ArrangingType]
    if (!ways) throw new Error('the arrangingType is not validate')
    return this[`Get${ways[arrow]}CaretOffset`](text)
  }

  // By char

  GetPrevCharacterCaretOffset(text: EditedText, force = false): CaretOffset {
    return this.GetPreNewCaretOffset(text, 1, force)
  }

  /** A newline before the caret counts as one char. */
  GetPreNewCaretOffset(text: EditedText, count = 1, force = false): CaretOffset {
    const { Selection } = text.DocumentManager
    if (!Selection.IsEmpty && !force) return Selection.FrontOffset

    const caret = currentCaret(text)
    const newlineLength = caret.IsAtParagraphStart ? (nodeOf(text, caret).PreviousNode?.DelimiterLength ?? 1) : 1
    const target = placeCaret(text, Math.max(caret.Offset - count - newlineLength + 1, -1))
    if (!target.IsAtParagraphStart) {
      const { paragraph, line } = lineOf(text, caret)
      target.IsAtLineStart = this.IsAtLineStart(paragraph, line, target.Offset - paragraph.ParagraphNode.StartOffset)
    }
    return target
  }

  /** Behind the last char of a wrapped line the caret stands at the start of the next one. */
  GetNextCharacterCaretOffset(text: EditedText, force = false): CaretOffset {
    const { Selection, CharsManager } = text.DocumentManager
    if (!Selection.IsEmpty && !force) return Selection.BehindOffset

    const caret = currentCaret(text)
    const { EndOffset, DelimiterLength } = nodeOf(text, caret)
    const step = caret.Offset + 1 === EndOffset ? Math.max(DelimiterLength, 1) : 1
    const target = placeCaret(text, Math.min(caret.Offset + step, CharsManager.CharCount - 1))
    if (!target.IsAtParagraphStart) {
      const { paragraph, line } = lineOf(text, caret)
      target.IsAtLineStart = this.IsAtLineEnd(paragraph, line, target.Offset - paragraph.ParagraphNode.StartOffset)
    }
    return target
  }

  /** Whether a caret, counted from the paragraph's start, stands right before a line that another one precedes. */
  IsAtLineStart(paragraph: ParagraphBase, line: LineRenderData, offset: number): boolean {
    return paragraph.GetLineIndex(line) !== 0 && offset === paragraph.GetParagraphOffset(line) - 1
  }

  /** Whether it stands right behind a line that another one follows. */
  IsAtLineEnd(paragraph: ParagraphBase, line: LineRenderData, offset: number): boolean {
    const isLast = paragraph.GetLineIndex(line) === paragraph.LineRenderDatas.Count - 1
    return !isLast && offset === paragraph.GetParagraphOffset(line) + line.CharVisualsCount - 1
  }

  // By line

  GetPrevLineCaretOffset(text: EditedText, force = false): CaretOffset {
    const caret = currentCaret(text)
    const { paragraph, index } = lineOf(text, caret)
    if (index > 0) return this.CalcTargetCaret(text, paragraph, paragraph, paragraph.LineRenderDatas.get(index - 1)!)

    const previous = text.RenderManager.Paragraphs.get(paragraph.ParagraphNode.ParagraphNumber - 2)
    if (!previous) return force ? CaretOffset.Default : caret
    return this.CalcTargetCaret(text, paragraph, previous, previous.LineRenderDatas.last())
  }

  GetNextLineCaretOffset(text: EditedText, force = false): CaretOffset {
    const caret = currentCaret(text)
    const { paragraph, index } = lineOf(text, caret)
    const line = paragraph.LineRenderDatas.get(index + 1)
    if (line) return this.CalcTargetCaret(text, paragraph, paragraph, line)

    const next = text.RenderManager.Paragraphs.get(paragraph.ParagraphNode.ParagraphNumber)
    if (!next) return force ? this.GetDocumentEndCaretOffset(text) : caret
    return this.CalcTargetCaret(text, paragraph, next, next.LineRenderDatas.first())
  }

  /** The place in another line that is as far along it as the caret is along its own. */
  CalcTargetCaret(
    text: EditedText,
    paragraph: ParagraphBase,
    targetParagraph: ParagraphBase,
    targetLine: LineRenderData,
  ): CaretOffset {
    const { Right, Bottom } = paragraph.GetRunBoundsByCaretOffset(currentCaret(text))
    const across = targetParagraph.GetLineParagraphYPosition(targetLine)
    const isHorizontal = text.DocumentManager.ArrangingType === 'Horizontal'
    return targetParagraph.GetCaretOffsetByParagraphPosition(
      isHorizontal ? new Point(Right, across) : new Point(across, Bottom),
    )
  }

  GetLineStartCaretOffset(text: EditedText): CaretOffset {
    const caret = currentCaret(text)
    if (caret.IsAtLineStart) return caret
    const { lineStartOffset, lineIndex } = this.GetLineInfoByCaretOffset(text, caret)
    const start = new CaretOffset()
    start.Offset = lineStartOffset
    start.IsAtLineStart = true
    start.IsAtParagraphStart = lineIndex === 0
    return start
  }

  GetLineEndCaretOffset(text: EditedText): CaretOffset {
    return placeCaret(text, this.GetLineInfoByCaretOffset(text, currentCaret(text)).lineEndOffset)
  }

  /** Carets before the first and behind the last char of the line, and its index in the paragraph. */
  GetLineInfoByCaretOffset(text: EditedText, caret: CaretOffset) {
    const { paragraph, line, index } = lineOf(text, caret)
    const lineStartOffset = paragraph.ParagraphNode.StartOffset + paragraph.GetParagraphOffset(line) - 1
    return { lineStartOffset, lineEndOffset: lineStartOffset + line.CharVisualsCount, lineIndex: index }
  }

  // By word

  GetPrevWordCaretOffset(text: EditedText): CaretOffset {
    const caret = currentCaret(text)
    const before = text.DocumentManager.CharsManager.GetChars(0, caret.Offset + 1)
    return placeCaret(text, this.GetPrevWordOffset(before, caret))
  }

  GetNextWordCaretOffset(text: EditedText): CaretOffset {
    const caret = currentCaret(text)
    const { CharsManager } = text.DocumentManager
    const behind = CharsManager.GetChars(caret.Offset + 1, CharsManager.CharCount)
    return placeCaret(text, this.GetNextWordOffset(behind, caret))
  }

  /** Right behind the last separator before the caret, but at least one char away. */
  GetPrevWordOffset(charsBefore: List<Char>, { Offset }: CaretOffset): number {
    const separator = charsBefore.asArray().findLastIndex(isSeparator)
    return separator < 0 ? -1 : Math.min(separator, Offset - newlineLengthAt(charsBefore, Offset - 1))
  }

  /** Right before the first separator behind the caret, but at least one char away. */
  GetNextWordOffset(charsBehind: List<Char>, { Offset }: CaretOffset): number {
    const separator = charsBehind.asArray().findIndex(isSeparator)
    return Offset + (separator < 0 ? charsBehind.Count : Math.max(separator, newlineLengthAt(charsBehind, 0)))
  }

  // By document

  GetDocumentStartCaretOffset(): CaretOffset {
    return CaretOffset.Default
  }

  GetDocumentEndCaretOffset(text: EditedText): CaretOffset {
    return placeCaret(text, text.DocumentManager.CharsManager.CharCount - 1)
  }
}

export const caretNavigation = new CaretNavigation()

const isSeparator = (char: Char) => PunctuationAndSpaceRegex.test(char.TextCharObject)

/** How many chars a step over the one at an index takes: a newline is left in one step. */
const newlineLengthAt = (chars: List<Char>, index: number) =>
  chars.get(index)?.TextCharObject === '\r' && chars.get(index + 1)?.TextCharObject === '\n' ? 2 : 1

const placeCaret = ({ DocumentManager }: EditedText, offset: number) => {
  const caret = new CaretOffset()
  caret.Offset = offset
  return UpdateCaretOffsetIsAtParagraphStart(DocumentManager, caret)
}

const currentCaret = ({ DocumentManager }: EditedText) =>
  UpdateCaretOffsetIsAtParagraphStart(DocumentManager, DocumentManager.CaretInfo.CurrentCaretOffset)

const nodeOf = ({ DocumentManager }: EditedText, caret: CaretOffset) =>
  DocumentManager.CharsManager.ParagraphTree.GetParagraphNodeByCaretOffset(caret)

function lineOf({ RenderManager }: EditedText, caret: CaretOffset) {
  const paragraph = RenderManager.GetParagraphByCaretOffset(caret)
  const line = paragraph.GetLineRenderDataByCaretOffset(caret)
  return { paragraph, line, index: paragraph.GetLineIndex(line) }
}
