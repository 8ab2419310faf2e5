import { ruledPaperStageTool } from '../../elements/ruled-paper/ruledPaperStageTool'
import { englishWordCardStageTool } from '../../elements/word-card/card/englishWordCardStageTool'
import type { Tools } from './Tools'

export const englishTools: Tools = {
  单词卡: () => englishWordCardStageTool.onClick!(),
  四线三格: () => ruledPaperStageTool.onClick!(),
}
