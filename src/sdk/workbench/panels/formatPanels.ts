import { geometryPanel } from './geometryPanel'
import { picturePanel } from './picturePanel'
import { shapePanel } from './shapePanel'
import { tablePanel } from './tablePanel'
import { textPanel } from './textPanel'
import { topicPanel } from './topicPanel'

export const formatPanels = [shapePanel, tablePanel, topicPanel, picturePanel, geometryPanel, textPanel]
