/*
 * Describes the stage tool button that opens the dialog for inserting a poem.
 */
import { FontIcon } from '../../icons/FontIcon'
import { orvuDepsContainer } from '../../kernel/di/container'
import { II18ner } from '../../kernel/ids/II18ner'
import type { StageToolSlotItem } from '../../kernel/ids/IStageToolService'
import { mervikReporter } from '../../kernel/monitor/mervikReporter'
import { insertPoetryPage } from './insert/insertPoetryPage'
import { openPoetryInsertDialog, type PoetryDialogCache } from './insert/openPoetryInsertDialog'

/** Kept as long as the page. */
let poetryCache: PoetryDialogCache | null = null

export const classicalWorkElementStageTool: StageToolSlotItem = {
  id: 'Poetry',
  // A function, so the text is looked up when asked for and not while the module loads.
  title: () => orvuDepsContainer.get(II18ner).formatMessage('stageTool:Poetry'),
  icon: <FontIcon name="tool-poetry-32" />,
  onClick(context) {
    openPoetryInsertDialog({
      poetryCache,
      insertPoetry: insertPoetryPage,
      // What the dialog hands back on closing is given to it again at the next click; the first
      // click passes null.
      closePoetry: (cache) => (poetryCache = cache),
    })
    context?.setVisibility(false)
    mervikReporter.report('Display_Element_SubTool_ClassicalWorks')
  },
}
