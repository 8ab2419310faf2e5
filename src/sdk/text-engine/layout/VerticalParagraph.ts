import type { Rect } from '../values/geometry'
import { columns } from './lineDirections'
import { ParagraphBase } from './ParagraphBase'

/** Lines from top to bottom. Here `VisualTop` leads to the first column, behind the space before the paragraph. */
export abstract class VerticalParagraphBase extends ParagraphBase {
  readonly direction = columns

  override GetFirstLinePosition(): number {
    return this.VisualTop
  }
}

/** Columns from right to left. */
export class VerticalParagraph extends VerticalParagraphBase {
  override GetDocumentBounds(
    along: number,
    across: number,
    length: number,
    thickness: number,
    editorWidth: number,
  ): Rect {
    return this.direction.rect(along, editorWidth - across - thickness, length, thickness)
  }

  protected override getLinePosition(index: number): number {
    return this.getHeightOfLines(index + 1, this.LineRenderDatas.Count)
  }
}

/** Columns from left to right. */
export class MongolianParagraph extends VerticalParagraphBase {}
