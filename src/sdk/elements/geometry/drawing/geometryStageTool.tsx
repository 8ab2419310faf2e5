/*
 * Describes the geometry entry among the stage tools: its popup holds the shape selector, and a
 * click on it is reported.
 */
import { FontIcon } from '../../../icons/FontIcon'
import { orvuDepsContainer } from '../../../kernel/di/container'
import { II18ner } from '../../../kernel/ids/II18ner'
import type { StageToolSlotItem } from '../../../kernel/ids/IStageToolService'
import { mervikReporter } from '../../../kernel/monitor/mervikReporter'
import { GeometryShapeSelector } from './GeometryShapeSelector'

export const geometryStageTool: StageToolSlotItem = {
  id: 'GeometryElement',
  // A function, so the text is looked up when the title is asked for and not while the module
  // loads.
  title: () => orvuDepsContainer.get(II18ner).formatMessage('geometry:geometry'),
  icon: <FontIcon name="tool-geometry-32" />,
  popupContent: ({ setVisibility }) => <GeometryShapeSelector setVisibility={setVisibility} />,
  onClick: () => mervikReporter.report('Display_Element_SubTool_Geometry_Type'),
}
