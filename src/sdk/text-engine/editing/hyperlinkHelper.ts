/*
 * Finds the links that the selection or the caret touches, and derives from them whether a link
 * can be added, edited or removed. A selection is scanned char by char, while a caret is the start
 * of a walk in both directions. A link has no identity beyond its address, so neighbouring chars
 * with equal addresses count as one link. Adding and editing also depend on a feature of the
 * document; removing doesn't.
 */
import type { DocumentManager } from './DocumentManager'
import type { TextEditor } from './TextEditor'
import { ExtensionChar, type Char } from '../text/chars'
import { Features } from '../text/features'
import type { List } from '../values/collections'

type Editor = Pick<TextEditor, 'DocumentManager'>

interface Place {
  readonly Offset: number
}

/** What the link commands may do with the selection, and which chars make up a link. */
export const hyperlinkHelper = {
  CanRemoveHyperlink(editor: Editor): boolean {
    return hyperlinkHelper.GetSelectionHyperlinkIndexes(editor).length > 0
  },

  CanEditHyperlink(editor: Editor): boolean {
    return mayChangeHyperlink(editor) && hyperlinkHelper.CanRemoveHyperlink(editor)
  },

  CanAddHyperlink(editor: Editor): boolean {
    const { DocumentManager } = editor
    if (!mayChangeHyperlink(editor) || DocumentManager.Selection.IsEmpty) return false
    return !hyperlinkHelper.CanRemoveHyperlink(editor) && !hyperlinkHelper.IsAllExtensionalChars(DocumentManager)
  },

  /** The chars of each link in the selection, or of the one around the caret. */
  GetSelectionHyperlinkIndexes({ DocumentManager }: Editor): number[][] {
    const { Selection, CaretInfo, PropertyManager } = DocumentManager
    if (Selection.IsEmpty) {
      const link = hyperlinkHelper.GetHyperlinkIndexesByCaretOffset(DocumentManager, CaretInfo.CurrentCaretOffset)
      return link.length ? [link] : []
    }

    const links: number[][] = []
    let previous: string | null | undefined
    const { StartOffset, EndOffset } = Selection.ToSegment()
    for (let offset = StartOffset; offset < EndOffset; offset++) {
      const { Hyperlink } = PropertyManager.GetRunProperty(offset)
      // The comparison is with the char just before, so a gap without a link starts a new list
      // even when the same address follows. Addresses none, A, A, B from offset 0 give [[1, 2],
      // [3]].
      if (Hyperlink && Hyperlink === previous) links.at(-1)!.push(offset)
      else if (Hyperlink) links.push([offset])
      previous = Hyperlink
    }
    return links
  },

  /** Empty also for a selection with several links. */
  GetHyperlink(editor: Editor): string {
    const links = hyperlinkHelper.GetSelectionHyperlinkIndexes(editor)
    // All chars of one link share its address, so its first char is enough to read it. This Offset
    // is the place of a char.
    return links.length === 1 ? hyperlinkHelper.GetHyperlinkByCaretOffset(editor, { Offset: links[0][0] }) : ''
  },

  GetHyperlinkByCaretOffset({ DocumentManager }: Editor, { Offset }: Place): string {
    return DocumentManager.PropertyManager.GetRunProperty(Offset).Hyperlink ?? ''
  },

  GetHyperlinkIndexesByCaretOffset,

  IsAllExtensionalChars({ Selection, CharsManager }: DocumentManager): boolean {
    const { StartOffset, Length } = Selection.ToSegment()
    // The check of Length makes an empty selection answer false, whatever all says about no chars.
    return Length > 0 && CharsManager.GetChars(StartOffset, Length).all((char) => char instanceof ExtensionChar)
  },

  IsExtensionalChar(chars: List<Char>, offset: number): boolean {
    return chars.get(offset) instanceof ExtensionChar
  },
}

const mayChangeHyperlink = ({ DocumentManager }: Editor) =>
  DocumentManager.CurrentFeature.HasFeature(Features.ChangeHyperlink)

/**
 * The chars of the link around an offset, in their order. Embedded elements may stand within a link, but are none of
 * its chars.
 */
function GetHyperlinkIndexesByCaretOffset(
  { CharsManager, PropertyManager }: DocumentManager,
  { Offset }: Place,
): number[] {
  // Shared by both walks: the one forward settles the address, and the one backward then accepts
  // no other.
  let link: string | undefined
  const walk = (from: number, to: number, step: 1 | -1) => {
    const offsets: number[] = []
    for (let offset = from; offset !== to; offset += step) {
      const { Hyperlink } = PropertyManager.GetRunProperty(offset)
      if (!Hyperlink || (link !== undefined && Hyperlink !== link)) break
      // An embedded element is stepped over without ending the walk, but one that has no link
      // itself has already ended it above.
      if (CharsManager.GetCharAt(offset) instanceof ExtensionChar) continue
      link = Hyperlink
      offsets.push(offset)
    }
    return offsets
  }

  const behind = Offset < CharsManager.CharCount ? walk(Offset, CharsManager.CharCount, 1) : []
  // The walk back meets the nearest char first, so it is reversed. For a link over 1 to 3 and an
  // offset of 2 this joins [1] and [2, 3]. If nothing was found forward the answer is empty, even
  // when the char before the offset has a link.
  return behind.length && Offset > 0 ? [...walk(Offset - 1, -1, -1).toReversed(), ...behind] : behind
}
