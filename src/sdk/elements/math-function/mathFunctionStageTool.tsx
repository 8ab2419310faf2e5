import { recordStep } from '../../editing/history/recordStep'
import { FontIcon } from '../../icons/FontIcon'
import { orvuDepsContainer } from '../../kernel/di/container'
import { II18ner } from '../../kernel/ids/II18ner'
import { ISlideService } from '../../kernel/ids/ISlideService'
import { IStageService } from '../../kernel/ids/IStageService'
import type { StageToolSlotItem } from '../../kernel/ids/IStageToolService'
import { mervikReporter } from '../../kernel/monitor/mervikReporter'
import { MathFunctionEditor } from './editor/MathFunctionEditor'
import { mathFunctionCreator } from './mathFunctionCreator'

async function insertPlot() {
  // Another courseware may be opened while the functions are being written.
  const reset = orvuDepsContainer.get(IStageService).onReset(() => MathFunctionEditor.close())
  const plot = await mathFunctionCreator().finally(() => reset.dispose())
  if (plot) recordStep(() => void orvuDepsContainer.get(ISlideService).addElements([plot]))
}

export const mathFunctionStageTool: StageToolSlotItem = {
  id: 'MathFunction',
  title: () => orvuDepsContainer.get(II18ner).formatMessage('mathFunc:function'),
  icon: <FontIcon name="tool-fx-32" />,
  onClick(context) {
    void insertPlot()
    context?.setVisibility(false)
    mervikReporter.report('Display_Element_SubTool_Function')
  },
}
