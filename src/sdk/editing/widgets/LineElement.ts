import type { Point } from '../../kernel/base/PositionInfo'
import type { CtrlElement } from '../../model/CtrlElement'

/** On the slide. */
export type LineEnds = [start: Point, end: Point]

/** The controller of an element whose widget type is `LINE`: it is changed by its two ends. */
export interface LineElement extends CtrlElement {
  getEnds(): LineEnds
  setEnds(ends: LineEnds): void
}
