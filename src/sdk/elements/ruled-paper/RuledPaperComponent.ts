import type { ComponentDescriptor } from '../../kernel/ids/ComponentDescriptor'
import { ruledPaperCreator } from './ruledPaperCreator'
import { ruledPaperLocale } from './ruledPaperLocale'
import { RuledPaperModel } from './RuledPaperModel'
import { RuledPaperSaveInfoParser } from './RuledPaperSaveInfoParser'
import { ruledPaperStageTool } from './ruledPaperStageTool'
import { RuledPaperRenderer } from './view/RuledPaperRenderer'

/** A sheet of the paper on which children learn to write English. */
export const RuledPaperComponent: ComponentDescriptor = {
  type: 'RuledPaper',
  model: RuledPaperModel,
  renderer: RuledPaperRenderer,
  pureRenderer: RuledPaperRenderer,
  creator: ruledPaperCreator,
  locale: ruledPaperLocale,
  stageTool: ruledPaperStageTool,
  saveInfoParser: [RuledPaperSaveInfoParser],
}
