import { clamp } from 'lodash-es'
import type { ReactNode } from 'react'
import type { TextExtApi } from '../../elements/text/TextExtApi'
import { sdkIcons } from '../../icons/sdkIcons'
import { useService } from '../../kernel/di/useService'
import { IHistoryService } from '../../kernel/ids/IHistoryService'
import { IStageService } from '../../kernel/ids/IStageService'
import type { RunningPlay } from '../../startup/initOrvuPlay'
import { SizeToContentForText } from '../../text-layer/richTextSaveInfoCreator'
import { host } from '../host'
import { useShown } from '../useRedrawOn'
import { ActivityTool } from './ActivityTool'
import { chineseTools } from './chineseTools'
import { insertMedia } from './chooseMedia'
import { englishTools } from './englishTools'
import { FormatTools } from './FormatTools'
import { mathTools } from './mathTools'
import { resourceTools } from './resourceTools'
import { scienceTools } from './scienceTools'
import { topicTools } from './topicTools'
import { ShapeTool } from './ShapeTool'
import { TableTool } from './TableTool'
import { ToolButton, ToolMenu } from './ToolButton'

function Group({ name, children }: { name: string; children: ReactNode }) {
  return (
    <div role="group" aria-label={name}>
      {children}
    </div>
  )
}

function HistoryTools({ history }: Pick<RunningPlay, 'history'>) {
  const { canUndo, canRedo } = useShown(
    () => ({ canUndo: history.getUndoStackLength() > 0, canRedo: history.getRedoStackLength() > 0 }),
    useService(IHistoryService).onStackLengthChange,
  )
  return (
    <>
      <ToolButton name="撤销" icon={sdkIcons.toolbar.undo} disabled={!canUndo} onClick={() => history.undo()} />
      <ToolButton name="重做" icon={sdkIcons.toolbar.redo} disabled={!canRedo} onClick={() => history.redo()} />
    </>
  )
}

const TEXT_WIDTH = 600
/** There is room for a label at least. */
const LABEL_WIDTH = 300
const MIN_TEXT_WIDTH = 20

export function ToolBar({ play: { component, history } }: { play: RunningPlay }) {
  const stage = useService(IStageService)
  /** As wide as it is drawn. A click makes one of the usual width, or of the room up to the edge of the slide. */
  const insertText = () =>
    host().editor.element.Text.addDrawLayer((x, y, drawnWidth) => {
      const isClick = drawnWidth < MIN_TEXT_WIDTH || drawnWidth === TEXT_WIDTH
      const slideWidth = stage.getSlideSize().width
      const width = isClick ? clamp(slideWidth - x, LABEL_WIDTH, TEXT_WIDTH) : drawnWidth
      void (component.use('Text') as TextExtApi).create({
        x: isClick ? Math.min(x, Math.max(0, slideWidth - width)) : x,
        y,
        width,
        sizeToContent: SizeToContentForText.Height,
        isEditing: true,
      })
    }, TEXT_WIDTH)
  const { toolbar } = sdkIcons
  return (
    <nav className="workbench-tools" aria-label="工具">
      <Group name="编辑">
        <HistoryTools history={history} />
        <FormatTools />
      </Group>
      <Group name="插入">
        <ToolButton name="文本" icon={toolbar.text} onClick={insertText} />
        <ShapeTool />
        <ToolButton name="媒体" icon={toolbar.media} onClick={insertMedia} />
        <TableTool />
        <ToolMenu name="导图" icon={toolbar.topic} tools={topicTools} />
      </Group>
      <Group name="学科">
        <ToolMenu name="语文" icon={toolbar.hanzi} tools={chineseTools} />
        <ToolMenu name="英语" icon={toolbar.wordCard} tools={englishTools} />
        <ToolMenu name="数学" icon={toolbar.geometry} tools={mathTools} />
        <ToolMenu name="科学" icon={toolbar.noBookExperiment} tools={scienceTools} />
      </Group>
      <Group name="课堂">
        <ActivityTool />
        <ToolMenu name="资源" icon={toolbar.subjectVideo} tools={resourceTools} />
      </Group>
    </nav>
  )
}
