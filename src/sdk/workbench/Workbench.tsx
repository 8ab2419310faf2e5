import { useEffect, useReducer, useState } from 'react'
import { recordStep } from '../editing/history/recordStep'
import { hanziCardStageTool } from '../elements/hanzi-card/hanziCardStageTool'
import { mathFunctionStageTool } from '../elements/math-function/mathFunctionStageTool'
import { pinyinCardStageTool } from '../elements/pinyin-card/pinyinCardStageTool'
import { classicalWorkElementStageTool } from '../elements/poetry/poetryStageTool'
import { ruledPaperStageTool } from '../elements/ruled-paper/ruledPaperStageTool'
import { tableCreator } from '../elements/table/tableCreator'
import type { TextExtApi } from '../elements/text/TextExtApi'
import { englishWordCardStageTool } from '../elements/word-card/card/englishWordCardStageTool'
import { serviceAccessor } from '../kernel/di/serviceAccessor'
import { ServiceProvider } from '../kernel/di/useService'
import type { RunningPlay } from '../play/initOrvuPlay'
import { SizeToContentForText } from '../text-layer/richTextSaveInfoCreator'
import { AnimationMenu } from './AnimationMenu'
import { ContextMenuHost } from './ContextMenuHost'
import { FormulaEditor } from './FormulaEditor'
import { GeometryMenu } from './GeometryMenu'
import { PoemMenu } from './PoemMenu'
import { PropertyPanelHost } from './PropertyPanelHost'
import { createSampleActivity, sampleActivities } from './sampleActivities'
import { TopicMenu } from './TopicMenu'
import { WebElementMenu } from './WebElementMenu'

/** What a host puts around the stage while a courseware is edited. */
export function Workbench({ play }: { play: RunningPlay }) {
  const [message, setMessage] = useState('')
  const [, redraw] = useReducer((count: number) => count + 1, 0)
  useEffect(() => {
    const subscriptions = [
      play.stage.onSlideSwitch(redraw),
      play.history.onSlideActionChange(redraw),
      play.courseware.onSyncEnd(({ isSuccess, isConflict }) =>
        setMessage(isSuccess ? (isConflict ? '已保存，与别处的修改有冲突' : '已保存') : '保存失败，稍后会再试'),
      ),
    ]
    return () => subscriptions.forEach((subscription) => subscription.dispose())
  }, [play])

  const { stage, history, courseware } = play
  const slideIds = stage.getSlideIds()
  const index = stage.getCurrSlideIndex()
  const deleteSlide = () => {
    stage.delSlidesAndGoto({ gotoSlideIndex: Math.max(index - 1, 0) })
    redraw()
  }
  const insertText = () =>
    (play.component.use('Text') as TextExtApi).create({
      x: 440,
      y: 300,
      width: 400,
      sizeToContent: SizeToContentForText.Height,
      isEditing: true,
    })
  const insertTable = async () => {
    const table = await tableCreator({ rowNum: 4, columnNum: 4 })
    recordStep(() => serviceAccessor.slideService.addElements([table!]))
  }
  const insertActivity = async (name: string) => {
    const { activity, items } = createSampleActivity(sampleActivities.find((sample) => sample.name === name)!)
    const { stageService, slideService } = serviceAccessor
    const slideId = await stageService.addSlideAndGoto({ activity: [activity] })
    recordStep(() => slideService.addElements(items, slideId, false))
  }
  return (
    <ServiceProvider>
      <header className="workbench-tools">
        <button type="button" disabled={index === 0} onClick={() => stage.jumpSlide(index - 1)}>
          上一页
        </button>
        <span>
          {index + 1}/{slideIds.length}
        </span>
        <button type="button" disabled={index === slideIds.length - 1} onClick={() => stage.jumpSlide(index + 1)}>
          下一页
        </button>
        <button type="button" onClick={() => void stage.addSlideAndGoto()}>
          新增页
        </button>
        <button type="button" disabled={slideIds.length === 1} onClick={deleteSlide}>
          删除页
        </button>
        <button type="button" onClick={insertText}>
          插入文本
        </button>
        <button type="button" onClick={() => void insertTable()}>
          插入表格
        </button>
        <button type="button" onClick={() => ruledPaperStageTool.onClick!()}>
          插入四线三格
        </button>
        <button type="button" onClick={() => hanziCardStageTool.onClick!()}>
          插入汉字卡
        </button>
        <button type="button" onClick={() => pinyinCardStageTool.onClick!()}>
          插入拼音卡
        </button>
        <button type="button" onClick={() => englishWordCardStageTool.onClick!()}>
          插入单词卡
        </button>
        <button type="button" onClick={() => classicalWorkElementStageTool.onClick!()}>
          插入古诗词
        </button>
        <button type="button" onClick={() => mathFunctionStageTool.onClick!()}>
          插入函数图像
        </button>
        <select aria-label="插入活动" value="" onChange={({ target }) => void insertActivity(target.value)}>
          <option value="">插入活动</option>
          {sampleActivities.map(({ name }) => (
            <option key={name}>{name}</option>
          ))}
        </select>
        <WebElementMenu />
        <GeometryMenu />
        <AnimationMenu />
        <PoemMenu />
        <TopicMenu />
        <FormulaEditor />
        <button type="button" disabled={history.getUndoStackLength() === 0} onClick={() => history.undo()}>
          撤销
        </button>
        <button type="button" disabled={history.getRedoStackLength() === 0} onClick={() => history.redo()}>
          重做
        </button>
        <button type="button" className="workbench-save" onClick={() => courseware.sync({ isForceSync: true })}>
          保存
        </button>
        <span role="status">{message}</span>
      </header>
      <PropertyPanelHost />
      <ContextMenuHost stage={play.container} />
    </ServiceProvider>
  )
}
