import type { DocumentManager } from '../editing/DocumentManager'
import type { List } from '../values/collections'
import type { ArrangingType } from '../values/enums'
import { Rect } from '../values/geometry'
import type { MarkerCharVisual, ParagraphLayoutData } from './lineRecords'
import { IsMarkerStringNeedRotation } from './markerStyles'
import type { ParagraphBase } from './ParagraphBase'

/** Places paragraphs one behind the other, and beside each its marker. */
export function stackParagraphs(
  documentManager: DocumentManager,
  paragraphs: List<ParagraphBase>,
  layoutDatas: List<ParagraphLayoutData>,
) {
  const { ArrangingType: arrangingType } = documentManager
  const height = paragraphs.sum((paragraph) => paragraph.VisualHeight)
  let position = getStart(documentManager, height)
  paragraphs.forEach((paragraph, index) => {
    const data = layoutDatas.get(index)!
    const firstLine = position + (index ? data.ParagraphBefore : 0)
    // Columns begin behind the space before a paragraph, lines within it.
    paragraph.VisualTop = data.VisualTop = arrangingType === 'Horizontal' ? position : firstLine
    if (data.MarkerVisual) placeMarker(data.MarkerVisual, paragraph, arrangingType, firstLine)
    position += paragraph.VisualHeight
  })
}

/** "Stretch" is stored by other editors of the same texts; it stands at the top. */
const roomBefore: Record<string, number> = { Top: 0, Stretch: 0, Center: 0.5, Bottom: 1 }

/** Where the text begins in a box that may have room to spare. */
function getStart(documentManager: DocumentManager, extent: number): number {
  const { ArrangingType, SizeToContent, TextVerticalAlignment, EditorWidth, EditorHeight } = documentManager
  if (SizeToContent !== 'Manual' && SizeToContent !== 'Width') return 0

  const share = roomBefore[TextVerticalAlignment]
  if (share === undefined) throw new Error('argments invalid')
  const available = ArrangingType === 'Horizontal' ? EditorHeight : EditorWidth
  return Math.max((available - extent) * share, 0)
}

/** `marker.Bounds` holds its indent until now. In columns from right to left, x will count from the right edge. */
function placeMarker(
  marker: MarkerCharVisual,
  { Lines, LineRenderDatas }: ParagraphBase,
  arrangingType: ArrangingType,
  firstLine: number,
) {
  const { X, Y, Width, Height } = marker.Bounds!
  const anchor = Lines.first().DefaultRunBounds
  if (arrangingType === 'Horizontal') {
    marker.Bounds = Rect.of(X + anchor.X, anchor.Y + firstLine, Width, Height)
    return
  }

  const isTurned = IsMarkerStringNeedRotation(marker.Text, true)
  const left = anchor.X + (isTurned ? 0 : (anchor.Width - Height) / 2)
  const column = arrangingType === 'Vertical' ? -LineRenderDatas.first().Height - firstLine : firstLine
  marker.Bounds = Rect.of(column + left, Y + anchor.Y, Width, Height)
}
