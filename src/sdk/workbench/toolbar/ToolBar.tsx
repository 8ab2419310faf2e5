import { Button, Dropdown, Popover, type MenuProps } from 'antd'
import { forwardRef, useState, type ButtonHTMLAttributes, type ReactNode } from 'react'
import { ShapeSelector } from '../../elements/shape/drawing/ShapeSelector'
import { tableCreator } from '../../elements/table/tableCreator'
import type { TextExtApi } from '../../elements/text/TextExtApi'
import { sdkIcons } from '../../icons/sdkIcons'
import type { RunningPlay } from '../../startup/initOrvuPlay'
import { SizeToContentForText } from '../../text-layer/richTextSaveInfoCreator'
import { host } from '../host'
import { useShown } from '../useRedrawOn'
import { activityTools } from './activityTools'
import { animationTools } from './animationTools'
import { chineseTools } from './chineseTools'
import { insertMedia } from './chooseMedia'
import { englishTools } from './englishTools'
import { insertElement } from './insertElement'
import { mathTools } from './mathTools'
import { resourceTools } from './resourceTools'
import { scienceTools } from './scienceTools'
import { topicTools } from './topicTools'
import type { Tools } from './Tools'

type Icon = (typeof sdkIcons.toolbar)[keyof typeof sdkIcons.toolbar]

interface ToolButtonProps extends ButtonHTMLAttributes<HTMLButtonElement> {
  name: string
  icon: Icon
}

const ToolButton = forwardRef<HTMLButtonElement, ToolButtonProps>(function ToolButton(
  { name, icon: ToolIcon, ...button },
  ref,
) {
  return (
    <button {...button} ref={ref} type="button" className="workbench-tool">
      <ToolIcon aria-hidden />
      {name}
    </button>
  )
})

const menuItems = (tools: Tools): NonNullable<MenuProps['items']> =>
  Object.entries(tools).map(([name, tool]) => ({
    key: name,
    label: name,
    ...(typeof tool === 'function' ? { onClick: tool } : { children: menuItems(tool) }),
  }))

function ToolMenu({ tools, ...button }: ToolButtonProps & { tools: Tools }) {
  return (
    <Dropdown trigger={['click']} menu={{ items: menuItems(tools) }}>
      <ToolButton {...button} />
    </Dropdown>
  )
}

function ShapeTool() {
  const [isOpen, setOpen] = useState(false)
  const draw = (shapeType: 'shape' | 'curve') => {
    setOpen(false)
    host().editor.element.Shape.createCustomShape({ shapeType })
  }
  return (
    <Popover
      trigger="click"
      placement="bottom"
      open={isOpen}
      onOpenChange={setOpen}
      content={
        <>
          <ShapeSelector setVisibility={setOpen} />
          <Button type="text" onClick={() => draw('shape')}>
            任意形状
          </Button>
          <Button type="text" onClick={() => draw('curve')}>
            曲线
          </Button>
        </>
      }
    >
      <ToolButton name="形状" icon={sdkIcons.toolbar.shape} />
    </Popover>
  )
}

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
    history.onSlideActionChange,
  )
  return (
    <Group name="历史">
      <ToolButton name="撤销" icon={sdkIcons.toolbar.undo} disabled={!canUndo} onClick={() => history.undo()} />
      <ToolButton name="重做" icon={sdkIcons.toolbar.redo} disabled={!canRedo} onClick={() => history.redo()} />
    </Group>
  )
}

export function ToolBar({ play: { component, history } }: { play: RunningPlay }) {
  const insertText = () =>
    (component.use('Text') as TextExtApi).create({
      x: 440,
      y: 300,
      width: 400,
      sizeToContent: SizeToContentForText.Height,
      isEditing: true,
    })
  const { toolbar } = sdkIcons
  return (
    <nav className="workbench-tools" aria-label="工具">
      <HistoryTools history={history} />
      <Group name="插入">
        <ToolButton name="文本" icon={toolbar.text} onClick={insertText} />
        <ShapeTool />
        <ToolButton name="媒体" icon={toolbar.media} onClick={insertMedia} />
        <ToolButton
          name="表格"
          icon={toolbar.table}
          onClick={() => void insertElement(tableCreator({ rowNum: 4, columnNum: 4 }))}
        />
        <ToolMenu name="导图" icon={toolbar.topic} tools={topicTools} />
      </Group>
      <Group name="学科">
        <ToolMenu name="语文" icon={toolbar.hanzi} tools={chineseTools} />
        <ToolMenu name="英语" icon={toolbar.wordCard} tools={englishTools} />
        <ToolMenu name="数学" icon={toolbar.geometry} tools={mathTools} />
        <ToolMenu name="科学" icon={toolbar.noBookExperiment} tools={scienceTools} />
      </Group>
      <Group name="课堂">
        <ToolMenu name="活动" icon={toolbar.activity} tools={activityTools} />
        <ToolMenu name="资源" icon={toolbar.subjectVideo} tools={resourceTools} />
        <ToolMenu name="动画" icon={toolbar.animation} tools={animationTools} />
      </Group>
    </nav>
  )
}
