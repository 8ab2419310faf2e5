/*
 * Keeps the hidden words of a line as ranges in its maskData. Adding and removing go by the
 * selection, hideMask by the index of one mask, and all of them hand a function over the list to
 * change, which stores the result as a recorded step.
 */
import { recordStep } from '../../../../editing/history/recordStep'
import { poetryLogger } from '../../poetryLogger'
import type { PoemMask } from '../../records/PoemRecord'
import type { PoemTexts } from '../PoemTexts'
import type { PoemTextPlace } from '../poemTextPlace'
import { findOverlappingSegments, hasOverlappingSegment } from '../textRanges'

/** Words that stay hidden until somebody clicks on them while the page is played. */
export class PoetryMaskController {
  constructor(private readonly texts: PoemTexts) {}

  isMaskOverlap(): boolean {
    const { selection, currentLine } = this.texts
    return Boolean(selection && currentLine && hasOverlappingSegment(currentLine.maskData, selection))
  }

  /** Hides the selected words. */
  addMaskData() {
    const { selection, editor, current } = this.texts
    if (!selection || !current) return this.complain()
    // Added at the end without sorting or merging, so a mask's index says nothing about its place
    // in the text.
    this.change(current, (masks) => [...masks, { _type: 'MaskDataSaveInfo', ...selection }])
    editor?.DocumentManager.ClearSelection()
  }

  /** Those that the selection touches. */
  removeMaskData() {
    const { selection, current } = this.texts
    if (!selection || !current) return this.complain()
    this.change(current, (masks) => {
      // Looked up in the very list that is filtered, so that the indexes fit.
      const touched = findOverlappingSegments(masks, selection)
      return masks.filter((_, index) => !touched.includes(index))
    })
  }

  private complain() {
    poetryLogger().error('selectionSegment 不存在，检查下文本实例是否存在')
  }

  /**
   * Takes the mask away, which uncovers its words. With masks at 0 and 3, index 0 leaves the one
   * at 3.
   */
  hideMask(place: PoemTextPlace, index: number) {
    this.change(place, (masks) => masks.toSpliced(index, 1))
  }

  private change(place: PoemTextPlace, change: (masks: PoemMask[]) => PoemMask[]) {
    recordStep(() => this.texts.changeLine(place, (line) => ({ ...line, maskData: change(line.maskData) })))
  }
}
