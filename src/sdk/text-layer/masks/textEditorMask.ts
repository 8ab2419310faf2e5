import paper from '../../kernel/base/paper'
import type { BusinessTextEditor } from '../BusinessTextEditor'

/** Characters of a text, line ends counting as two. */
export interface TextSegment {
  startOffset: number
  length: number
}

const TEXT_INSET = 10

function selectionOf({ Selection }: BusinessTextEditor): TextSegment {
  const { StartOffset, Length } = Selection.ToSegment()
  return { startOffset: StartOffset, length: Length }
}

/** Which stretches of a text are hidden, seen from the selection in its editor. */
export const textEditorMask = {
  addTextMask: selectionOf,

  /** An unmasked text may always get a mask; a masked one gets further ones where it has none. */
  canAddTextMask(editor: BusinessTextEditor, masks: TextSegment[], hasMask: boolean): boolean {
    return !hasMask || !textEditorMask.canRemoveTextMask(editor, masks, hasMask)
  },

  canRemoveTextMask(editor: BusinessTextEditor, masks: TextSegment[], hasMask: boolean): boolean {
    if (editor.Selection.IsEmpty) return hasMask || masks.length > 0
    return textEditorMask.getMaskBySelection(editor, masks).length > 0
  },

  /** All of them while nothing is selected. */
  getMaskBySelection(editor: BusinessTextEditor, masks: TextSegment[]): TextSegment[] {
    if (editor.Selection.IsEmpty) return masks
    const selection = selectionOf(editor)
    return masks.filter((mask) => textEditorMask.isIntersection(mask, selection))
  },

  isIntersection(a: TextSegment | undefined, b: TextSegment | undefined): boolean {
    if (!a || !b) return false
    return a.startOffset < b.startOffset + b.length && b.startOffset < a.startOffset + a.length
  },

  /** The outline of each mask as SVG path data, from the corner of a box that has the text `inset` px inside it. */
  getTextMaskPath(
    editor: BusinessTextEditor | undefined,
    masks: TextSegment[],
    inset = TEXT_INSET,
  ): string[] | undefined {
    if (!editor) return undefined
    const paths = masks.filter(({ length }) => length > 0).map((mask) => outlineOf(editor, mask, inset))
    const drawn = paths.filter(Boolean)
    return drawn.length > 0 ? drawn : undefined
  },
}

function outlineOf(editor: BusinessTextEditor, mask: TextSegment, inset: number): string {
  const start = Math.max(mask.startOffset, 0)
  const length = Math.max(mask.startOffset + mask.length - start, 0)
  const boxes = editor.GetRunBoundsBySegment(start, length).toArray()
  return boxes.reduce<paper.PathItem>(
    (outline, { X, Y, Width, Height }) =>
      outline.unite(new paper.Path.Rectangle(new paper.Rectangle(X + inset, Y + inset, Width, Height))),
    new paper.Path(),
  ).pathData
}
