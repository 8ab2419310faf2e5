import { useEffect, useRef, useState, type RefObject } from 'react'
import { MultiElementRotateController } from '../../editing/widgets/MultiElementRotateController'
import { RotatePoint, StyledWidgetPoint } from '../../editing/widgets/WidgetPoints'
import { handleCursors, widgetBoxConstants } from '../../kernel/constants/widgetBox'
import { useService } from '../../kernel/di/useService'
import { IConfigService } from '../../kernel/ids/IConfigService'
import { IElementService } from '../../kernel/ids/IElementService'
import { HandlePosition, RotateHandlePosition } from '../../kernel/ids/IWidgetService'
import type { SelectionWidgetProps } from './SelectionWidget'
import { startResize } from './startResize'
import { startRotation } from './startRotation'

/** The corners lie on the middle of the border. */
const near = widgetBoxConstants.borderWidth / 2
const far = `calc(100% - ${near}px)`
const corners = [
  { handle: HandlePosition.TOP_RIGHT, left: far, top: near },
  { handle: HandlePosition.TOP_LEFT, left: near, top: near },
  { handle: HandlePosition.BOTTOM_LEFT, left: near, top: far },
  { handle: HandlePosition.BOTTOM_RIGHT, left: far, top: far },
]

interface SelectionHandlesProps extends Pick<
  SelectionWidgetProps,
  'ctrlResize' | 'ctrlRotate' | 'onDidMount' | 'onResizeEnd' | 'onWidgetRangeChange'
> {
  onRotatingChange(isRotating: boolean): void
}

/** Border and handles of the selected elements. */
export function SelectionHandles(props: SelectionHandlesProps) {
  const { ctrlResize, ctrlRotate, onDidMount } = props
  const layer = useRef<HTMLDivElement>(null)
  const look = useService(IConfigService).getWidgetConfig() ?? {}
  const color = look.widgetColor ?? widgetBoxConstants.color
  const pointStyle = { color, width: look.pointWidth, height: look.pointHeight, backgroundColor: look.backgroundColor }
  useHandlePresses(layer, props)
  useEffect(() => onDidMount?.(), [onDidMount])
  return (
    <div ref={layer} className="orvu-selection-handles">
      <div className="orvu-selection-border" style={{ borderColor: color }} />
      {ctrlResize &&
        corners.map(({ handle, left, top }) => (
          <StyledWidgetPoint
            key={handle}
            className="orvu-selection-corner"
            pointStyle={pointStyle}
            style={{ left, top }}
            data-pos={handle}
            data-orvu-cursor={handleCursors[handle]}
          />
        ))}
      {ctrlRotate && <RotatePoint pointStyle={pointStyle} pos={RotateHandlePosition.ROTATE} />}
    </div>
  )
}

/** Presses on handles start a drag and never reach the stage, which listens to native events. */
function useHandlePresses(layer: RefObject<HTMLElement>, props: SelectionHandlesProps) {
  const elementService = useService(IElementService)
  const [rotateController] = useState(() => new MultiElementRotateController())
  const latestProps = useRef(props)
  useEffect(() => {
    latestProps.current = props
  })
  useEffect(() => {
    rotateController.init(elementService)
    const press = (event: Event) => {
      event.stopPropagation()
      const { pos } = (event.target as HTMLElement).dataset
      if (!pos) return
      // Else the page scrolls, and the browser makes a press of the mouse out of the touch.
      if (event.type === 'touchstart') event.preventDefault()
      const { onRotatingChange, onWidgetRangeChange, onResizeEnd } = latestProps.current
      if (pos !== RotateHandlePosition.ROTATE) {
        startResize(pos as HandlePosition, { onWidgetRangeChange, onResizeEnd })
        return
      }
      onRotatingChange(true)
      // The box appears where the elements are by then.
      startRotation(rotateController, () => setTimeout(() => onRotatingChange(false)))
    }
    const node = layer.current!
    node.addEventListener('mousedown', press)
    node.addEventListener('touchstart', press, { passive: false })
    return () => {
      node.removeEventListener('mousedown', press)
      node.removeEventListener('touchstart', press)
    }
  }, [layer, elementService, rotateController])
}
