import { noBookExperimentStageTool } from '../../elements/no-book-experiment/noBookExperimentStageTool'
import { physicalGraphCreator } from '../../elements/physical-graph/physicalGraphCreator'
import { writeFormula } from '../FormulaEditor'
import { insertElement } from './insertElement'
import type { Tools } from './Tools'

const lines = 'lines=60,260 240,60 420,260 60,260'

export const scienceTools: Tools = {
  化学式: () => writeFormula('chemical'),
  仿真实验: () => noBookExperimentStageTool.onClick!(),
  物理线图: () =>
    void insertElement(
      physicalGraphCreator({
        editUrl: `${location.origin}/extensions/physical-map/preparing?${lines}`,
        displayUrl: `${location.origin}/extensions/physical-map/preparing?view=1&${lines}`,
        thumbUrl: `${location.origin}/embedpc3/drawing?${lines}`,
      }),
    ),
}
