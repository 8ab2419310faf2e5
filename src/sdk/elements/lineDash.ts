const patterns: Record<string, readonly number[]> = {
  Dash: [2, 2],
  StartDotArrow: [2, 2],
  EndDotArrow: [2, 2],
  DoubleDotArrow: [2, 2],
  DotDash: [5, 3],
  LongDash: [10, 2, 2, 2],
}

/** Dashes and gaps of a stored line type, in widths of the line. Empty for solid lines. */
export function lineDashPattern(lineType: string | undefined): number[] {
  return [...(patterns[lineType ?? ''] ?? [])]
}

/** The same in pixels. */
export function scaledLineDash(lineType: string | undefined, strokeWidth: number): number[] {
  return lineDashPattern(lineType).map((length) => length * strokeWidth)
}
