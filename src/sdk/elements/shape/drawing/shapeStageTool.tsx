/*
 * Describes the stage tool whose popup offers the shapes, handing the popup's visibility setter on
 * to the selector.
 */
import { FontIcon } from '../../../icons/FontIcon'
import { orvuDepsContainer } from '../../../kernel/di/container'
import { II18ner } from '../../../kernel/ids/II18ner'
import type { StageToolSlotItem } from '../../../kernel/ids/IStageToolService'
import { ShapeSelector } from './ShapeSelector'

export const shapeStageTool: StageToolSlotItem = {
  id: 'Shape',
  // A function, so that the container is asked when the title is needed and not while this module
  // loads.
  title: () => orvuDepsContainer.get(II18ner).formatMessage('stageTool:Shape'),
  icon: <FontIcon name="tool-shape-32" />,
  popupContent: ({ setVisibility }) => <ShapeSelector setVisibility={setVisibility} />,
  // Hosts only hear of tools that do something at a click.
  onClick() {},
}
