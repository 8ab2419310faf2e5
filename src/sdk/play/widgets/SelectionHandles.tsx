import { useEffect, useRef, useState } from 'react'
import { MultiElementRotateController } from '../../editing/widgets/MultiElementRotateController'
import { RotatePoint, StyledWidgetPoint } from '../../editing/widgets/WidgetPoints'
import { handleCursors, widgetBoxConstants } from '../../kernel/constants/widgetBox'
import { useService } from '../../kernel/di/useService'
import { IElementService } from '../../kernel/ids/IElementService'
import { HandlePosition, RotateHandlePosition } from '../../kernel/ids/IWidgetService'
import type { SelectionWidgetProps } from './SelectionWidget'
import { startResize } from './startResize'
import { startRotation } from './startRotation'
import { useHandlePresses } from './useHandlePresses'
import { usePointStyle } from './usePointStyle'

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
  const pointStyle = usePointStyle()
  const elementService = useService(IElementService)
  const [rotateController] = useState(() => new MultiElementRotateController())
  useEffect(() => rotateController.init(elementService), [rotateController, elementService])
  useHandlePresses(layer, (pos) => {
    const { onRotatingChange, onWidgetRangeChange, onResizeEnd } = props
    if (pos !== RotateHandlePosition.ROTATE) {
      startResize(pos as HandlePosition, { onWidgetRangeChange, onResizeEnd })
      return
    }
    onRotatingChange(true)
    // The box appears where the elements are by then.
    startRotation(rotateController, () => setTimeout(() => onRotatingChange(false)))
  })
  useEffect(() => onDidMount?.(), [onDidMount])
  return (
    <div ref={layer} className="orvu-selection-handles">
      <div className="orvu-selection-border" style={{ borderColor: pointStyle.color }} />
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
