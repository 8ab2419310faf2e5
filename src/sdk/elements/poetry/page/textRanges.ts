import { UpdateDataSegment } from '../../../text-layer/masks/UpdateDataSegment'
import type { BusinessTextEditor, TextChange } from '../../../text-layer/BusinessTextEditor'
import type { TextRange } from '../records/PoemRecord'
import { isSameCharReplacement } from '../records/poemText'

const endOf = ({ startOffset, length }: TextRange) => startOffset + length

/** Indexes of the ranges that begin or end in the selection. Those that go beyond it on both sides don't count. */
export function findOverlappingSegments(ranges: readonly TextRange[], selection: TextRange): number[] {
  const isInside = (offset: number) => offset >= selection.startOffset && offset < endOf(selection)
  return ranges.flatMap((range, index) => (isInside(range.startOffset) || isInside(endOf(range) - 1) ? [index] : []))
}

export const hasOverlappingSegment = (ranges: readonly TextRange[], selection: TextRange) =>
  findOverlappingSegments(ranges, selection).length > 0

/** Files of other programs may have ranges that lie beyond their text. */
export const isInText = ({ startOffset, length }: TextRange, { CharCount }: BusinessTextEditor) =>
  startOffset >= 0 && length > 0 && startOffset + length <= CharCount

const areApart = (a: TextRange, b: TextRange) => endOf(a) <= b.startOffset || endOf(b) <= a.startOffset

/** Keeps ranges on their characters while a text is edited. Those that have lost all characters go. */
export function followTextChanges<Range extends TextRange>(ranges: Range[], changes: TextChange[]): Range[] {
  let moved = ranges
  for (const change of changes) {
    if (!change || !('InsertedLength' in change) || isSameCharReplacement(change)) continue
    const removed = { startOffset: change.Offset, length: change.RemovedLength }
    const before = moved
    const follow = (range: Range): Range => {
      // What is typed between neighbours joins one of them. Around each other, ranges don't share it out.
      const neighbours = before.filter((other) => areApart(range, other))
      const [segment] = UpdateDataSegment.updateSegment([range, ...neighbours], removed, change.InsertedLength)
      return { ...range, ...segment }
    }
    moved = before.map(follow).filter(({ length }) => length > 0)
  }
  return moved
}

const moveEnds =
  (moveStart: (offset: number) => number, moveEnd = moveStart) =>
  <Range extends TextRange>(range: Range): Range => {
    const startOffset = moveStart(range.startOffset)
    return { ...range, startOffset, length: moveEnd(endOf(range)) - startOffset }
  }

/** For characters that come between two others without belonging to either. */
export const afterInsertion = (at: number, length: number) =>
  moveEnds(
    (start) => (start < at ? start : start + length),
    (end) => (end <= at ? end : end + length),
  )

export const afterRemoval = (at: number, length: number) =>
  moveEnds((offset) => (offset <= at ? offset : Math.max(offset - length, at)))
