import { useService } from '../../../kernel/di/useService'
import { ISelectionService } from '../../../kernel/ids/ISelectionService'
import { IStageService } from '../../../kernel/ids/IStageService'
import { commonColor, NO_COLOR, type ColorTarget } from './ctrlColors'
import { placePicker } from './placeToolbar'

const WHITE = 'rgba(255,255,255,1)'
const rows = [
  [WHITE, 'rgba(0,0,0,1)', 'rgba(234,78,78,1)', 'rgba(255,156,31,1)'],
  ['rgba(104,189,45,1)', 'rgba(54,125,218,1)', 'rgba(140,85,177,1)', NO_COLOR],
]

interface PlayColorPickerProps {
  /** The toolbar's top edge on the stage, and its height. */
  y: number
  parentHeight: number
  btnType: ColorTarget
  /** Picked in this toolbar. */
  picked?: string
}

/** The toolbar takes the presses on the colours. */
export function PlayColorPicker({ y, parentHeight, btnType, picked }: PlayColorPickerProps) {
  const selectionService = useService(ISelectionService)
  const stageHeight = useService(IStageService).getSize().height
  const currentColor = picked ?? commonColor(selectionService.getSelectedElements(), btnType)
  return (
    <div className="ctrlPicker" style={{ top: placePicker(y, parentHeight, stageHeight) }}>
      {rows.map((row) => (
        <div key={row[0]} className="ctrlPickerRow">
          {row.map((color) => (
            <div
              key={color}
              className={`ctrlPickerCube${color === currentColor ? ' active' : ''}`}
              data-color={color}
              style={{
                backgroundColor: color,
                border: color === WHITE || color === NO_COLOR ? '1px solid #cccccc' : 'none',
              }}
            >
              {color === NO_COLOR && (
                <svg viewBox="0 0 48 40" preserveAspectRatio="none">
                  <line x1="0" y1="40" x2="48" y2="0" stroke="red" />
                </svg>
              )}
            </div>
          ))}
        </div>
      ))}
    </div>
  )
}
