import { useMemo } from 'react'
import { BOX_SIDE } from '../cardSize'
import type { HanziGlyph, HanziInfo } from '../records/HanziInfo'
import { fitGlyph, type GlyphFit } from './fitGlyph'

export function useGlyphFit(glyph?: HanziGlyph): GlyphFit | undefined {
  return useMemo(() => (glyph?.path ? fitGlyph(glyph, BOX_SIDE) : undefined), [glyph])
}

/** The character in the middle of its box, in a font of this machine while its outline isn't known. */
export function HanziGlyphSvg({ cell: { hanzi, pathInfo: glyph }, fit }: { cell: HanziInfo; fit?: GlyphFit }) {
  if (!glyph || !fit) return hanzi ? <span className="plain">{hanzi}</span> : null
  const { svgWidth, svgHeight, offsetX, offsetY, scale, left, top } = fit
  return (
    <svg width={svgWidth} height={svgHeight}>
      <path d={glyph.path} transform={`translate(${offsetX} ${offsetY}) scale(${scale}) translate(${-left} ${-top})`} />
    </svg>
  )
}
