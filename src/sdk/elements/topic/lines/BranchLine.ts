/** One drawn line of a map. */
export interface BranchLine {
  /** SVG path data, from the centre of the root. */
  path: string
  strokeWidth: number
  /** Of the parent's end. */
  level: number
}

export function getStrokeWidth(level: number): number {
  return level === 0 ? 3 : 2
}

export function branchLine(path: string, level: number): BranchLine {
  return { path, strokeWidth: getStrokeWidth(level), level }
}
