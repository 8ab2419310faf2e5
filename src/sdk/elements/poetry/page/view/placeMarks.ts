import paper from '../../../../kernel/base/paper'
import type { BusinessTextEditor } from '../../../../text-layer/BusinessTextEditor'
import { textEditorMask } from '../../../../text-layer/masks/textEditorMask'
import type { PoemLine, PoemMask } from '../../records/PoemRecord'
import { isShown } from '../annotations/annotationRooms'
import { isInText } from '../textRanges'

/** Where the marks of a line lie in its text, px. */
export interface PlacedMarks {
  /** Of each mask, as path data. */
  outlines: string[]
  /** What the masks leave of the text, as path data. */
  clipRegion?: string
  /** Annotations by the row that they belong to, which ends at `top`. */
  bands: { top: number; indexes: number[] }[]
}

export const noMarks: PlacedMarks = { outlines: [], bands: [] }

/** Letters may reach out of the box of their text. */
const overhang = 20

export function placeMarks(editor: BusinessTextEditor, { maskData, annotationData }: PoemLine): PlacedMarks {
  const outlineOf = (mask: PoemMask) => textEditorMask.getTextMaskPath(editor, [mask], 0)?.[0] ?? ''
  const outlines = maskData.map((mask) => (isInText(mask, editor) ? outlineOf(mask) : ''))
  return { outlines, clipRegion: clipRegion(editor, outlines), bands: placeAnnotations(editor, annotationData) }
}

function clipRegion({ Width, Height }: BusinessTextEditor, outlines: string[]): string | undefined {
  if (!outlines.some(Boolean)) return undefined
  const frame = new paper.Rectangle(-overhang, -overhang, Width + 2 * overhang, Height + 2 * overhang)
  return outlines.reduce<paper.PathItem>(
    (region, outline) => region.subtract(new paper.CompoundPath(outline)),
    new paper.Path.Rectangle(frame),
  ).pathData
}

function placeAnnotations(editor: BusinessTextEditor, annotations: PoemLine['annotationData']) {
  const rows = new Map<number, number[]>()
  annotations.forEach((annotation, index) => {
    if (!isShown(annotation) || !isInText(annotation, editor)) return
    const top = editor.GetLineVisualBounds(annotation.startOffset + annotation.length - 1).Bottom
    rows.set(top, [...(rows.get(top) ?? []), index])
  })
  return [...rows].map(([top, indexes]) => ({ top, indexes }))
}
