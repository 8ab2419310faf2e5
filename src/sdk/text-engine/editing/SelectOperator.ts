/*
 * Works out the selection that a selection command leads to, from the present selection and caret
 * of the text. `Select` looks the type up in the arrow table, which depends on the arrangement, or
 * else in the list that is indexed by the type's number, and runs the method it finds. Apart from
 * `SelectAll`, a method keeps one end as the anchor and finds the other, mostly through
 * `caretNavigation`. Going to the end of the document also moves the caret, so the order of
 * reading and moving matters.
 */
import { CaretOffset, Selection } from '../text/offsets'
import type { ArrangingType } from '../values/enums'
import { caretNavigation, type EditedText } from './CaretNavigation'
import { UpdateCaretOffsetIsAtParagraphStart } from './UpdateCaretOffsetIsAtParagraphStart'

/**
 * The numbers 0 to 10 are positions in `methods`, so a change here must be made there as well.
 * Those from 11 up are keys of `arrowMethods`, where the arrangement decides.
 */
export const SelectionType = {
  SelectLeftByCharacter: 0,
  SelectRightByCharacter: 1,
  SelectLeftByWord: 2,
  SelectRightByWord: 3,
  SelectUpByLine: 4,
  SelectDownByLine: 5,
  SelectToLineStart: 6,
  SelectToLineEnd: 7,
  SelectToDocumentStart: 8,
  SelectToDocumentEnd: 9,
  SelectAll: 10,
  SelectByShiftLeft: 11,
  SelectByShiftRight: 12,
  SelectByCtrlShiftLeft: 15,
  SelectByCtrlShiftRight: 16,
  SelectByCtrlShiftUp: 17,
  SelectByCtrlShiftDown: 18,
} as const
export type SelectionType = (typeof SelectionType)[keyof typeof SelectionType]

type SelectMethod = (text: EditedText) => Selection

/** What a selection key adds, per arrangement. The caller applies the selection that it gets. */
export const SelectOperator = {
  Select(text: EditedText, selectionType: SelectionType): Selection {
    const { ArrangingType: arrangingType } = text.DocumentManager
    // Undefined for the numbers 0 to 10. SelectByShiftLeft in a Vertical text finds
    // SelectDownByLine here, while SelectLeftByWord, 2, goes on to `methods[2]`.
    const ways = arrowMethods[selectionType]
    // Tested apart because `methods` has nothing from 11 up: an unknown arrangement would
    // otherwise be reported as an unknown selection type.
    if (ways && !ways[arrangingType]) throw new Error(`${arrangingType}, the arrangingType is not validate`)
    const select = ways?.[arrangingType] ?? methods[selectionType]
    if (!select) throw new Error(`${selectionType}, the selectionType is not validate`)
    return select(text)
  },

  GetStartOffset,
  GetDocumentEndCaretOffset,

  SelectLeftByCharacter: selectTo((text) => caretNavigation.GetPrevCharacterCaretOffset(text, true)),
  SelectRightByCharacter: selectTo((text) => caretNavigation.GetNextCharacterCaretOffset(text, true)),
  SelectUpByLine: selectTo((text) => caretNavigation.GetPrevLineCaretOffset(text, true)),
  SelectDownByLine: selectTo((text) => caretNavigation.GetNextLineCaretOffset(text, true)),
  SelectToLineStart: selectTo((text) => caretNavigation.GetLineStartCaretOffset(text)),
  SelectToLineEnd: selectTo((text) => caretNavigation.GetLineEndCaretOffset(text)),
  SelectToDocumentStart: selectTo(() => CaretOffset.Default),
  SelectToDocumentEnd: selectTo(GetDocumentEndCaretOffset),

  SelectAll(text: EditedText): Selection {
    return new Selection(CaretOffset.Default, GetDocumentEndCaretOffset(text))
  },

  SelectLeftByWord(text: EditedText): Selection {
    const { Selection: selection, CaretInfo } = text.DocumentManager
    const caret = CaretInfo.CurrentCaretOffset
    // At -1 the caret stands before the first character and there is no word to its left, so the
    // selection ends at the caret as it is.
    if (caret.Offset === -1) return new Selection(GetStartOffset(text), caret)
    const { FrontOffset, BehindOffset } = selection
    // The end away from the caret stays. With 2 to 6 selected and the caret at 6, a word start at
    // 4 shrinks the selection to 2 to 4; with the caret at 2, the anchor is 6 and the selection
    // grows to the left.
    const anchor = selection.IsEmpty ? caret : caret.Offset === BehindOffset.Offset ? FrontOffset : BehindOffset
    return selectBetween(text, anchor, caretNavigation.GetPrevWordCaretOffset(text))
  },

  SelectRightByWord(text: EditedText): Selection {
    const { Selection: selection, CaretInfo, CharsManager } = text.DocumentManager
    const caret = CaretInfo.CurrentCaretOffset
    if (caret.Offset === CharsManager.CharCount - 1) return new Selection(GetStartOffset(text), caret)
    const { FrontOffset, BehindOffset } = selection
    // Mirrors the leftward case. A caret at neither end, say 4 in 2 to 6, keeps 2 here and 6
    // there, so the selection reaches in the direction of the key.
    const anchor = selection.IsEmpty ? caret : caret.Offset === FrontOffset.Offset ? BehindOffset : FrontOffset
    return selectBetween(text, anchor, caretNavigation.GetNextWordCaretOffset(text))
  },
}

/** The end of the selection that stays. */
function GetStartOffset({ DocumentManager }: EditedText): CaretOffset {
  const { Selection: selection, CaretInfo } = DocumentManager
  return selection.IsEmpty ? CaretInfo.CurrentCaretOffset : selection.StartOffset
}

/** Also moves the caret there. */
function GetDocumentEndCaretOffset(text: EditedText): CaretOffset {
  const end = caretNavigation.GetDocumentEndCaretOffset(text)
  // Cloned so that the caret and the selection made from the result do not share one object.
  text.DocumentManager.CaretInfo.CurrentCaretOffset = end.Clone()
  return end
}

/**
 * Has to be a function declaration: it is called while `SelectOperator` is being built, when a
 * constant declared down here could not be read yet.
 */
function selectTo(getTarget: (text: EditedText) => CaretOffset): SelectMethod {
  return (text) => {
    // Read before the target, which may move the caret. With nothing selected, the caret at 3 and
    // the document's end at 9, this gives 3 to 9; the other way round it would give 9 to 9.
    const start = GetStartOffset(text)
    return new Selection(start, getTarget(text))
  }
}

/**
 * Both ends of a word selection go through the paragraph start update. `selectTo` uses its ends as
 * they come.
 */
const selectBetween = ({ DocumentManager }: EditedText, anchor: CaretOffset, target: CaretOffset) =>
  new Selection(
    UpdateCaretOffsetIsAtParagraphStart(DocumentManager, anchor),
    UpdateCaretOffsetIsAtParagraphStart(DocumentManager, target),
  )

/** By their numbers. */
const methods: readonly SelectMethod[] = [
  SelectOperator.SelectLeftByCharacter,
  SelectOperator.SelectRightByCharacter,
  SelectOperator.SelectLeftByWord,
  SelectOperator.SelectRightByWord,
  SelectOperator.SelectUpByLine,
  SelectOperator.SelectDownByLine,
  SelectOperator.SelectToLineStart,
  SelectOperator.SelectToLineEnd,
  SelectOperator.SelectToDocumentStart,
  SelectOperator.SelectToDocumentEnd,
  SelectOperator.SelectAll,
]

/** What the arrow keys select. The lines of columns run downwards. */
const arrowMethods: Partial<Record<SelectionType, Record<ArrangingType, SelectMethod>>> = {
  [SelectionType.SelectByShiftLeft]: {
    Horizontal: SelectOperator.SelectLeftByCharacter,
    Vertical: SelectOperator.SelectDownByLine,
    Mongolian: SelectOperator.SelectUpByLine,
  },
  [SelectionType.SelectByShiftRight]: {
    Horizontal: SelectOperator.SelectRightByCharacter,
    Vertical: SelectOperator.SelectUpByLine,
    Mongolian: SelectOperator.SelectDownByLine,
  },
  [SelectionType.SelectByCtrlShiftLeft]: {
    Horizontal: SelectOperator.SelectLeftByWord,
    Vertical: SelectOperator.SelectDownByLine,
    Mongolian: SelectOperator.SelectUpByLine,
  },
  [SelectionType.SelectByCtrlShiftRight]: {
    Horizontal: SelectOperator.SelectRightByWord,
    Vertical: SelectOperator.SelectUpByLine,
    Mongolian: SelectOperator.SelectDownByLine,
  },
  [SelectionType.SelectByCtrlShiftUp]: {
    Horizontal: SelectOperator.SelectUpByLine,
    Vertical: SelectOperator.SelectLeftByWord,
    Mongolian: SelectOperator.SelectLeftByWord,
  },
  [SelectionType.SelectByCtrlShiftDown]: {
    Horizontal: SelectOperator.SelectDownByLine,
    Vertical: SelectOperator.SelectRightByWord,
    Mongolian: SelectOperator.SelectRightByWord,
  },
}
