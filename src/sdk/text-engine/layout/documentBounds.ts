import type { SimpleSegment } from '../text/segments'
import { List } from '../values/collections'
import { EditorDefaults } from '../values/constants'
import type { Rect } from '../values/geometry'
import type { ParagraphBase } from './ParagraphBase'

/**
 * The chars of a paragraph that lie in a segment, in document coordinates. Each is as high as its line, and the outer
 * lines reach over the space before and after the paragraph, so that selected paragraphs join without gaps.
 */
export function GetRunBoundsBySegmentFromParagraph(
  paragraph: ParagraphBase,
  segment: SimpleSegment,
  editorWidth: number,
): List<Rect> {
  const bounds = new List<Rect>()
  for (const { line, start, end, place } of linesInSegment(paragraph, segment, editorWidth)) {
    for (let index = start; index < end; index++) bounds.push(place(line.CharVisuals.get(index)!.Bounds))
  }
  return bounds
}

/** The same with one box for all chars of a line. */
export function GetLineBoundsBySegment(
  paragraph: ParagraphBase,
  segment: SimpleSegment,
  editorWidth: number,
): List<Rect> {
  const bounds = new List<Rect>()
  for (const { line, start, end, place } of linesInSegment(paragraph, segment, editorWidth)) {
    // Lines that are selected as a whole don't need to know their chars.
    const boxes =
      end - start === line.CharVisualsCount ? line.Parts : line.CharVisuals.GetRange(start, end - start).asArray()
    const [first, ...others] = boxes.map(({ Bounds }) => place(Bounds))
    for (const other of others) first.Union(other)
    bounds.push(first)
  }
  return bounds
}

/** The last char of a paragraph, or what stands for it in an empty last line. */
export function CreateTailRect(paragraph: ParagraphBase, editorWidth: number): Rect {
  const { line, place } = [...linesInDocument(paragraph, editorWidth)].at(-1)!
  return place(line.CharVisuals.lastOrDefault()?.Bounds ?? line.DefaultRunBounds)
}

/** The lines that a segment reaches, with the chars that lie in it. */
function* linesInSegment(paragraph: ParagraphBase, segment: SimpleSegment, editorWidth: number) {
  const { StartOffset, EndOffset } = paragraph.ParagraphNode
  const first = Math.max(segment.FrontOffset, StartOffset) - StartOffset
  const last = Math.min(segment.BehindOffset, EndOffset) - StartOffset
  if (first >= last) return

  for (const { line, place } of linesInDocument(paragraph, editorWidth)) {
    const { ParagraphOffset, Length } = line.LineProperty
    const start = Math.max(first - ParagraphOffset, 0)
    const end = Math.min(last - ParagraphOffset, Length)
    if (start < end) yield { line, start, end, place }
  }
}

/** Each line with the way from its own coordinates to those of the document. */
function* linesInDocument(paragraph: ParagraphBase, editorWidth: number) {
  const { direction, Lines, LineRenderDatas } = paragraph
  let position = paragraph.GetFirstLinePosition()
  for (const [index, line] of Lines.asArray().entries()) {
    const { Height } = LineRenderDatas.get(index)!
    const before = index ? 0 : paragraph.GetRenderParagraphBefore()
    const after = index < Lines.Count - 1 ? 0 : paragraph.GetRenderParagraphAfter()
    const indent = paragraph.GetLineIndent(line)
    const across = position - before
    const thickness = before + Height + after
    const place = (box: Rect) =>
      paragraph.GetDocumentBounds(direction.along(box) + indent, across, direction.length(box), thickness, editorWidth)
    yield { line, place }
    position += Height
  }
}

const isClose = (first: number, second: number) => Math.abs(first - second) < EditorDefaults.Epsilon

/** Joins the boxes of a line, and lines with equal ends. The first box of each group grows in place. */
export function OptimizeRects(rects: List<Rect>): List<Rect> {
  const lines = joinNeighbours(rects, (first, next) => isClose(first.Top, next.Top))
  return joinNeighbours(lines, (first, next) => isClose(first.Left, next.Left) && isClose(first.Right, next.Right))
}

function joinNeighbours(rects: List<Rect>, belongTogether: (first: Rect, next: Rect) => boolean): List<Rect> {
  const joined = new List<Rect>()
  let first: Rect | undefined
  let last: Rect | undefined
  for (const rect of rects) {
    if (!first || !belongTogether(first, rect)) {
      if (last) first?.Union(last)
      first = rect
      joined.push(rect)
    }
    last = rect
  }
  if (last) first?.Union(last)
  return joined
}
