import paper from '../../../kernel/base/paper'
import type { HanziGlyph } from '../records/HanziInfo'

/** Where a character lies in the area that it takes up in the middle of its box. */
export interface GlyphFit {
  scale: number
  /** The top left corner of the outline, in its own units. */
  left: number
  top: number
  offsetX: number
  offsetY: number
  svgWidth: number
  svgHeight: number
}

/** The size of the font whose outlines are drawn. */
const FONT_SIZE = 40
const SHARE_OF_BOX = 0.8

/** Characters of one font keep their proportions to each other. */
export function fitGlyph({ path, width: advance = FONT_SIZE }: HanziGlyph, boxSide: number): GlyphFit {
  const { left, top, width, height } = new paper.CompoundPath(path).bounds
  const side = SHARE_OF_BOX * boxSide
  const isWide = width > height
  const scale = side / (isWide ? advance : FONT_SIZE)
  const area = isWide
    ? { svgWidth: side, svgHeight: (side * height) / width }
    : { svgWidth: (side * width) / height, svgHeight: side }
  return {
    scale,
    left,
    top,
    offsetX: (area.svgWidth - width * scale) / 2,
    offsetY: (area.svgHeight - height * scale) / 2,
    ...area,
  }
}
