/*
 * Follows the pointer over an element and returns the mouse handlers for it together with the
 * text, which is drawn into the body and is absent until the pointer enters.
 */
import { useState, type MouseEvent } from 'react'
import { createPortal } from 'react-dom'
import type { Point } from '../../kernel/base/PositionInfo'
import { translate } from '../../kernel/i18n/translate'
import { os } from '../../kernel/utils/os'

/** Keeps the text clear of the pointer. */
const DISTANCE = 13

/** Explains a hidden element beside the pointer that hovers over it. */
export function useMaskTooltip(isEnabled: boolean) {
  const [point, setPoint] = useState<Point>()
  // Comes after useState, because hooks must run in the same order on every render. Callers get
  // neither handlers nor view here.
  if (!isEnabled || os.isMobile) return {}
  const follow = ({ clientX, clientY }: MouseEvent) => setPoint({ x: clientX + DISTANCE, y: clientY + DISTANCE })
  return {
    handlers: { onMouseEnter: follow, onMouseMove: follow, onMouseLeave: () => setPoint(undefined) },
    view:
      point &&
      createPortal(
        <div className="orvu-mask-tooltip" style={{ transform: `translate(${point.x}px, ${point.y}px)` }}>
          {translate('common.components.mask.tooltipDesc')}
        </div>,
        document.body,
      ),
  }
}
