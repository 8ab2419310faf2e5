import { HandlePosition } from '../ids/IWidgetService'

/** The box around selected elements, in pixels. It extends half its border beyond the element on every side. */
export const widgetBoxConstants = {
  handleSize: 9,
  color: '#00aaff',
  borderWidth: 2,
  /** From the middle of the top edge up to the centre of the rotation handle. */
  rotateHandleOffset: 12,
}

export const handleCursors: Partial<Record<HandlePosition, string>> = {
  [HandlePosition.TOP_LEFT]: 'nwse-resize',
  [HandlePosition.BOTTOM_RIGHT]: 'nwse-resize',
  [HandlePosition.TOP_RIGHT]: 'nesw-resize',
  [HandlePosition.BOTTOM_LEFT]: 'nesw-resize',
}

/** Stroke and fill of the marks while playing. */
export const PLAY_WIDGET_COLOR = 'rgba(54,125,218,1)'

/** DOM id of the control bar of a selected element. */
export const PLAY_CTRL_TOOL_ID = 'playCtrlTool'

/** Key of the one widget around several selected elements. */
export const BOUNDING_WIDGET_ID = 'BOUNDING_WIDGET_ID'

/** The tools along the lower edge of the player's stage. */
export const STAGE_TOOL_LAYER_ID = 'stageToolLayer'
