import { dictationStageTool } from '../elements/dictation/tool-page/dictationStageTool'
import { geometryStageTool } from '../elements/geometry/drawing/geometryStageTool'
import { hanziCardStageTool } from '../elements/hanzi-card/hanziCardStageTool'
import { mathFunctionStageTool } from '../elements/math-function/mathFunctionStageTool'
import { noBookExperimentStageTool } from '../elements/no-book-experiment/noBookExperimentStageTool'
import { pinyinCardStageTool } from '../elements/pinyin-card/pinyinCardStageTool'
import { classicalWorkElementStageTool } from '../elements/poetry/poetryStageTool'
import { questionCardStageTool } from '../elements/question-card/bank/questionCardStageTool'
import { ruledPaperStageTool } from '../elements/ruled-paper/ruledPaperStageTool'
import { shapeStageTool } from '../elements/shape/drawing/shapeStageTool'
import { teachingDrawingBoardCardStageTool } from '../elements/teaching-drawing-board/teachingDrawingBoardCardStageTool'
import { timerStageTool } from '../elements/timer/openTimer'
import { onlineVideoStageTool } from '../elements/video/onlineVideos'
import { englishWordCardStageTool } from '../elements/word-card/card/englishWordCardStageTool'
import { orvuDepsContainer } from '../kernel/di/container'
import { II18ner } from '../kernel/ids/II18ner'
import {
  MoreMenuItemKey,
  StageToolKey,
  type StageToolItemGroup,
  type StageToolSlotItem,
} from '../kernel/ids/IStageToolService'

const text = (key: string) => () => orvuDepsContainer.get(II18ner).formatMessage(`stageTool:${key}`)

/** What the more menu offers, by group. An element family adds its tool here, under its `MoreMenuItemKey`. */
const groups: { id: StageToolKey; title: string; items: Record<string, StageToolSlotItem> }[] = [
  {
    id: StageToolKey.common,
    title: 'common_button',
    items: { [MoreMenuItemKey.Shape]: shapeStageTool, [MoreMenuItemKey.Timer]: timerStageTool },
  },
  {
    id: StageToolKey.subject,
    title: 'subject',
    items: {
      [MoreMenuItemKey.Hanzi]: hanziCardStageTool,
      [MoreMenuItemKey.Pinyin]: pinyinCardStageTool,
      [MoreMenuItemKey.Poetry]: classicalWorkElementStageTool,
      [MoreMenuItemKey.GeometryElement]: geometryStageTool,
      [MoreMenuItemKey.Dictation]: dictationStageTool,
      [MoreMenuItemKey.WordCard]: englishWordCardStageTool,
      [MoreMenuItemKey.RuledPaper]: ruledPaperStageTool,
      [MoreMenuItemKey.MathFunction]: mathFunctionStageTool,
    },
  },
  {
    id: StageToolKey.source,
    title: 'source',
    items: {
      [MoreMenuItemKey.NoBookExperiment]: noBookExperimentStageTool,
      [MoreMenuItemKey.Video]: onlineVideoStageTool,
      [MoreMenuItemKey.TeachingDrawingBoard]: teachingDrawingBoardCardStageTool,
      [MoreMenuItemKey.QuestionCard]: questionCardStageTool,
    },
  },
]

export function moreMenuGroups(): Record<string, StageToolItemGroup> {
  return Object.fromEntries(groups.map(({ id, title, items }) => [id, { id, title: text(title), items: { ...items } }]))
}
