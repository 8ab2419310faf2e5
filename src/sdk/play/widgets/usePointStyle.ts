/*
 * Maps the widget config of the host to the names that handles use. Only the colour has a default
 * here; sizes and background stay undefined when the host gives none.
 */
import type { PointStyle } from '../../editing/widgets/WidgetPoints'
import { widgetBoxConstants } from '../../kernel/constants/widgetBox'
import { useService } from '../../kernel/di/useService'
import { IConfigService } from '../../kernel/ids/IConfigService'

/** The look of handles, as the host wants it. */
export function usePointStyle(): PointStyle & { color: string } {
  const { widgetColor, pointWidth, pointHeight, backgroundColor } = useService(IConfigService).getWidgetConfig() ?? {}
  return { color: widgetColor ?? widgetBoxConstants.color, width: pointWidth, height: pointHeight, backgroundColor }
}
