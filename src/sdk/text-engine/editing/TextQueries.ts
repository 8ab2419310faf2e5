/*
 * Answers questions about text ranges by handing them to two managers that a subclass supplies:
 * one for characters and their properties, one for layout. Line queries go from an offset to its
 * paragraph node, then by paragraph number to the laid-out paragraph, so they need a layout that
 * already covers the offset. Property searches read the document offset by offset and need no
 * layout. Measuring the height for another width builds paragraphs of its own, and swaps the
 * stored line data out while it runs.
 */
import type { RenderManager } from '../layout/RenderManager'
import { DocumentOffset } from '../text/offsets'
import type { ParagraphNode } from '../text/ParagraphNode'
import { SimpleSegment, type CharRange } from '../text/segments'
import { TextUtil } from '../text/TextUtil'
import { Dictionary } from '../values/collections'
import { BaseEventEmitter } from '../values/events'
import { Rect } from '../values/geometry'
import type { LineProperty } from '../values/RichTextProperty'
import type { RunProperty } from '../values/RunProperty'
import type { DocumentManager } from './DocumentManager'

type RunTest = (runProperty: RunProperty) => boolean

/** What owners of an editor ask about ranges of its text. Offsets count entries of the char list. */
export abstract class TextQueries extends BaseEventEmitter {
  abstract readonly DocumentManager: DocumentManager
  abstract readonly RenderManager: RenderManager

  GetText(start: number, length: number): string {
    return this.DocumentManager.CharsManager.GetText(start, length)
  }

  EditText({ startOffset, length }: CharRange, text: string) {
    this.DocumentManager.EditCharsBySegment(new SimpleSegment(startOffset, length), TextUtil.GetCharsFromText(text))
  }

  GetParagraphNodeByDocumentOffset(offset: number): ParagraphNode {
    return this.DocumentManager.CharsManager.ParagraphTree.GetParagraphNodeByDocumentOffset(offset)
  }

  GetLinePropertyByDocumentOffset(offset: number): LineProperty {
    return this.getParagraph(offset).GetLinePropertyByDocumentOffset(new DocumentOffset(offset))
  }

  /** The box of the line that holds an offset. */
  GetLineVisualBounds(offset: number): Rect {
    const paragraph = this.getParagraph(offset)
    const { VisualTop, LineRenderDatas, ParagraphTextBeforeData: indents } = paragraph
    const index = paragraph.GetLineIndexByDocumentOffset(new DocumentOffset(offset))
    const { Width, Height } = LineRenderDatas.get(index)!
    // Adds the heights of the lines above to the paragraph's top. With a top of 100 and line
    // heights 20, 24 and 18, line index 2 starts at 100 + 20 + 24 = 144; index 0 adds nothing.
    const top = VisualTop + LineRenderDatas.take(index).sum((line) => line.Height)
    return Rect.of(index ? indents.NotFirstLineTextIndent : indents.FirstLineTextIndent, top, Width, Height)
  }

  GetRunIndexesByCondition(start: number, count: number, test: RunTest): number[] {
    return this.offsetsWhere(start, start + count, test)
  }

  /** The offset itself, then those before it from the nearest on, then those behind it. */
  GetSamePropertyAroundIndexes(offset: number, test: RunTest): number[] {
    // The offset itself is returned without being tested. For offset 5 with matches at 1, 3 and 7,
    // the result is [5, 3, 1, 7].
    const before = this.offsetsWhere(0, offset, test).toReversed()
    return [offset, ...before, ...this.offsetsWhere(offset + 1, this.DocumentManager.CharsManager.CharCount, test)]
  }

  GetRunBoundsBySegment(start: number, length: number) {
    return this.RenderManager.GetBoundsBySegment(new SimpleSegment(start, length))
  }

  CalculateDocumentMinWidth(): number {
    return this.RenderManager.CalculateDocumentMinWidth()
  }

  CalculateDocumentMinHeight(): number {
    return this.RenderManager.CalculateDocumentMinHeight()
  }

  CalcDocumentWidthWithoutWrapping(): number {
    return this.RenderManager.CalcDocumentWidthRenderInOneLine()
  }

  /** Leaves the layout that is shown alone. */
  CalcDocumentHeightWithExactWidth(width: number): number {
    const { RenderManager: renderManager, DocumentManager: documentManager } = this
    const { PropertyManager, CharsManager } = documentManager
    // Stored line breaks wait for the next real layout, and were made for its width.
    const storedLines = PropertyManager.ParagraphLineInfoRenderingData
    PropertyManager.ParagraphLineInfoRenderingData = new Dictionary()
    try {
      renderManager.UpdateCharCacheInfos()
      const datas = renderManager.PreParagraphDatas()
      return CharsManager.ParagraphTree.sum((node) => {
        const paragraph = renderManager.CreateParagraph(node)
        // The indent data has to be in place before the lines are built on the next step.
        paragraph.ParagraphTextBeforeData = datas.get(node.ParagraphNumber)
        paragraph.BuildRenderData(new SimpleSegment(node.StartOffset, node.Length), width)
        return paragraph.VisualHeight
      })
    } finally {
      // Runs even when measuring throws, so the document gets back the same dictionary it had
      // before.
      PropertyManager.ParagraphLineInfoRenderingData = storedLines
    }
  }

  private getParagraph(offset: number) {
    // Paragraph numbers start at 1 and list positions at 0, so paragraph 3 is read from position
    // 2.
    return this.RenderManager.Paragraphs.get(this.GetParagraphNodeByDocumentOffset(offset).ParagraphNumber - 1)!
  }

  private offsetsWhere(start: number, end: number, test: RunTest): number[] {
    // The end is exclusive: 4 to 7 tests 4, 5 and 6. An end at or before the start gives an empty
    // list, as when searching behind the last character.
    const offsets = Array.from({ length: Math.max(end - start, 0) }, (_, index) => start + index)
    return offsets.filter((offset) => test(this.DocumentManager.PropertyManager.GetRunProperty(offset)))
  }
}
