/*
 * Wraps a component so that a title and a description follow the pointer while it is over it. The
 * wrapping div listens to the mouse, and the text goes into the body through a portal, placed in
 * window coordinates.
 */
import { useState, type ComponentType, type MouseEvent } from 'react'
import { createPortal } from 'react-dom'
import type { Point } from '../../kernel/base/PositionInfo'
import { os } from '../../kernel/utils/os'

interface TooltipProps {
  enableTooltip?: boolean
  tooltipTitle?: string
  tooltipDesc?: string
}

/** Keeps the text clear of the pointer. */
const DISTANCE = 13

/** Explains the component beside the pointer that hovers over it. */
export function withMaskTooltip<Props extends object>(Component: ComponentType<Props>) {
  // The three tooltip props are taken out here and don't reach the wrapped component.
  return function MaskTooltip({ enableTooltip = true, tooltipTitle, tooltipDesc, ...rest }: Props & TooltipProps) {
    const [point, setPoint] = useState<Point>()
    const component = <Component {...(rest as unknown as Props)} />
    // Without a tooltip there is no div around the component either, so layouts must work with and
    // without it.
    if (os.isMobile || !enableTooltip) return component

    const follow = ({ clientX, clientY }: MouseEvent) => setPoint({ x: clientX + DISTANCE, y: clientY + DISTANCE })
    return (
      <div onMouseEnter={follow} onMouseMove={follow} onMouseLeave={() => setPoint(undefined)}>
        {component}
        {point &&
          createPortal(
            <div className="orvu-mask-tooltip" style={{ transform: `translate(${point.x}px, ${point.y}px)` }}>
              {tooltipTitle && <div className="orvu-mask-tooltip-title">{tooltipTitle}</div>}
              {tooltipDesc && <div>{tooltipDesc}</div>}
            </div>,
            document.body,
          )}
      </div>
    )
  }
}
