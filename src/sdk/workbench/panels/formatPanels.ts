import { arrangePanel } from './arrangePanel'
import { geometryPanel } from './geometryPanel'
import { mediaPanel } from './mediaPanel'
import { picturePanel } from './picturePanel'
import { ruledPaperPanel } from './ruledPaperPanel'
import { shapePanel } from './shapePanel'
import { tablePanel } from './tablePanel'
import { textPanel } from './textPanel'
import { topicPanel } from './topicPanel'

export const formatPanels = [
  shapePanel,
  tablePanel,
  topicPanel,
  picturePanel,
  geometryPanel,
  mediaPanel,
  ruledPaperPanel,
  textPanel,
  arrangePanel,
]
