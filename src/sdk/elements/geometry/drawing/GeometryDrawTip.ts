import type { Point } from '../../../kernel/base/PositionInfo'

const TIP_ID = '_orvu_geometry_tip'
const FROM_POINTER = 20

/** The measures beside the pointer, above all of the page. */
export const GeometryDrawTip = {
  /** The point is one of the window. */
  draw({ x, y }: Point, text: string) {
    let tip = document.getElementById(TIP_ID)
    if (!tip) {
      tip = document.createElement('div')
      tip.id = TIP_ID
      document.body.append(tip)
    }
    tip.textContent = text
    tip.style.transform = `translate(${x + FROM_POINTER}px, ${y + FROM_POINTER}px)`
  },

  remove: () => document.getElementById(TIP_ID)?.remove(),
}
