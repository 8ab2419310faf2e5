import { useReducer, useState } from 'react'
import { WidgetBox } from '../../editing/widgets/WidgetBox'
import { useWidgetCostReport, useWidgetLocationInStage } from '../../editing/widgets/widgetPositionHooks'
import type { Point, Rect } from '../../kernel/base/PositionInfo'
import { EWidgetType } from '../../kernel/constants/EWidgetType'
import { useService } from '../../kernel/di/useService'
import { IConfigService } from '../../kernel/ids/IConfigService'
import { IElementService } from '../../kernel/ids/IElementService'
import { ISelectionService } from '../../kernel/ids/ISelectionService'
import { ISlideService } from '../../kernel/ids/ISlideService'
import { LineHandles } from './LineHandles'
import { SelectionHandles } from './SelectionHandles'
import './SelectionWidget.css'
import type { PickedColor } from './toolbar/ctrlColors'
import { PlayCtrlToolbar } from './toolbar/PlayCtrlToolbar'

/** DOM id of the box around the selected elements. */
export const WIDGET_BOX_ID = 'widgetBoxWrapper'

/** What the box shows, in slide units. It is upright, whatever the elements are. */
export interface SelectionWidgetState extends Rect {
  hideWidget: boolean
  rotation: 0
  rotateOrigin: Point
  ctrlRotate: boolean
  ctrlResize: boolean
  ctrlBorder: boolean
  /** Called when the handles appear, and when it is replaced. */
  onDidMount?(): void
}

export interface SelectionWidgetProps extends SelectionWidgetState {
  onWidgetRangeChange(range: Rect): void
  onResizeEnd(): void
  onColorPickerValueChange(color: PickedColor): void
}

/** The box around the selected elements, with its handles and the toolbar below. */
export function SelectionWidget({ props }: { props: SelectionWidgetProps }) {
  const { x, y, width, height, hideWidget, rotation, ctrlBorder } = props
  const [isRotating, setRotating] = useState(false)
  const [, forceUpdate] = useReducer((count: number) => count + 1, 0)
  const { btnSlotVisibility = true } = useService(IConfigService).getWidgetConfig() ?? {}
  const location = useWidgetLocationInStage({ x, y })
  const size = useService(ISlideService).getSizeInPage({ width, height }) ?? { width: 0, height: 0 }
  const elementIds = useService(ISelectionService).getSelectedElementIds()
  const elementService = useService(IElementService)
  const isLine = elementIds.length === 1 && elementService.getWidgetType(elementIds[0]) === EWidgetType.LINE
  useWidgetCostReport({ elementIds, x, y, width, height })
  return (
    <WidgetBox id={WIDGET_BOX_ID} {...location} {...size} rotation={rotation} visible={!hideWidget && !isRotating}>
      <div className="orvu-selection-widget">
        {ctrlBorder && !isLine && <SelectionHandles {...props} onRotatingChange={setRotating} />}
        {ctrlBorder && isLine && <LineHandles {...props} elementId={elementIds[0]} />}
        {btnSlotVisibility && (
          <PlayCtrlToolbar
            key={elementIds.join()}
            elementBounding={{ ...location, ...size }}
            onColorPickerValueChange={props.onColorPickerValueChange}
            forceUpdate={forceUpdate}
          />
        )}
      </div>
    </WidgetBox>
  )
}
