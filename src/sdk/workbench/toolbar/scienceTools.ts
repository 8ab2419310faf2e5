import { noBookExperimentStageTool } from '../../elements/no-book-experiment/noBookExperimentStageTool'
import { writeFormula } from '../FormulaEditor'
import { host } from '../host'
import type { Tools } from './Tools'

export const scienceTools: Tools = {
  化学式: () => writeFormula('chemical'),
  仿真实验: () => noBookExperimentStageTool.onClick!(),
  物理线图: () => host().editor.element.PhysicalGraph.open(),
}
