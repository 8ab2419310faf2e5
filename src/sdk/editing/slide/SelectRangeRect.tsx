import type { Rect } from '../../kernel/base/PositionInfo'
import './SelectRangeRect.css'

/** The rubber band, in stage pixels. Updates of its slot bring the band as `props`. */
export function SelectRangeRect({ props, ...own }: Rect & { props?: Rect }) {
  const { x, y, width, height } = props ?? own
  if (!x || !y || !width || !height) return null
  return <div className="orvu-select-range" style={{ left: x, top: y, width, height }} />
}
