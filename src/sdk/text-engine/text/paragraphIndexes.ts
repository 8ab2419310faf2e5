import type { CharsManager } from './CharsManager'
import type { SimpleSegment } from './segments'

/**
 * The indexes, from 0, of the paragraphs that a segment touches. Without `includesFirst`, the first one counts only
 * when the segment starts where it does.
 */
export function GetParagraphIndexBySegment(
  { ParagraphTree }: CharsManager,
  segment: SimpleSegment,
  includesFirst = true,
): number[] {
  const first = ParagraphTree.GetParagraphNodeByDocumentOffset(segment.FrontOffset)
  const last = ParagraphTree.GetParagraphNodeByDocumentOffset(segment.BehindOffset)
  const isWhole = includesFirst || first.StartOffset === segment.FrontOffset
  const from = first.ParagraphNumber - (isWhole ? 1 : 0)
  return Array.from({ length: last.ParagraphNumber - from }, (_, index) => from + index)
}
