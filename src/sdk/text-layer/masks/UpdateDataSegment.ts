import type { TextSegment } from './textEditorMask'

/** Where a mask lies against a change of the text. */
export enum SegmentPosition {
  /** Before it. */
  Front,
  /** Around it or right before it: what is typed joins the mask. */
  Include,
  /** Behind it: the mask moves. */
  Behind,
  /** All of it was removed. */
  None,
}

interface PlacedSegment extends TextSegment {
  position: SegmentPosition
}

function removeFrom({ startOffset: start, length }: TextSegment, removed: TextSegment): PlacedSegment {
  const end = start + length
  const removedEnd = removed.startOffset + removed.length
  const place = (startOffset: number, newLength: number, position: SegmentPosition) => ({
    startOffset,
    length: newLength,
    position,
  })

  if (removed.startOffset >= end) {
    return place(start, length, removed.startOffset === end ? SegmentPosition.Include : SegmentPosition.Front)
  }
  if (start >= removedEnd) return place(start - removed.length, length, SegmentPosition.Behind)

  const startsInside = removed.startOffset >= start
  const endsInside = removedEnd <= end
  if (startsInside && endsInside) return place(start, length - removed.length, SegmentPosition.Include)
  if (removed.startOffset <= start && removedEnd >= end) return place(removed.startOffset, 0, SegmentPosition.None)
  return startsInside
    ? place(start, removed.startOffset - start, SegmentPosition.Front)
    : place(removed.startOffset, end - removedEnd, SegmentPosition.Behind)
}

/** Keeps masks on their characters while the text changes. */
export const UpdateDataSegment = {
  /** Answers a mask for each given one, also for those that have lost all characters. */
  updateSegment(masks: readonly TextSegment[], removed: TextSegment, insertedLength: number): TextSegment[] {
    const placed = UpdateDataSegment.deleteSelection(masks, removed)
    if (insertedLength > 0) UpdateDataSegment.insertInput(placed, removed.startOffset, insertedLength)
    return placed.map(({ startOffset, length }) => ({ startOffset, length }))
  },

  deleteSelection: (masks: readonly TextSegment[], removed: TextSegment): PlacedSegment[] =>
    masks.map((mask) => removeFrom(mask, removed)),

  /** Changes the list. Between two masks, what is typed joins the one that starts last. */
  insertInput(masks: PlacedSegment[], offset: number, insertedLength: number) {
    const including = masks.filter(({ position }) => position === SegmentPosition.Include)
    const receiver = including.sort((a, b) => b.startOffset - a.startOffset)[0]
    for (const mask of masks) {
      if (mask === receiver) mask.length += insertedLength
      else if (receiver ? mask.startOffset > receiver.startOffset : mask.startOffset >= offset) {
        mask.startOffset += insertedLength
      }
    }
  },
}
