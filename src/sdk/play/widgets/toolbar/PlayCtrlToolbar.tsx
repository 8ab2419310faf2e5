import hotkeys from 'hotkeys-js'
import { useEffect, useRef, useState, type RefObject } from 'react'
import { areShortcutsOn } from '../../../core/stage/addKeyBoardEvent'
import type { Rect, Size } from '../../../kernel/base/PositionInfo'
import { PLAY_CTRL_TOOL_ID, STAGE_TOOL_LAYER_ID } from '../../../kernel/constants/widgetBox'
import { useService } from '../../../kernel/di/useService'
import { IHistoryService } from '../../../kernel/ids/IHistoryService'
import { ISelectionService } from '../../../kernel/ids/ISelectionService'
import { IStageService } from '../../../kernel/ids/IStageService'
import { bindEvents } from '../../../kernel/utils/bindEvents'
import type { CtrlButton } from './ctrlButtons'
import type { ColorTarget, PickedColor } from './ctrlColors'
import { BUTTON_SIZE, placeToolbar, SPLIT_LINE_WIDTH } from './placeToolbar'
import { PlayColorPicker } from './PlayColorPicker'
import { PlayCtrlButtonList } from './PlayCtrlButtonList'
import './PlayCtrlToolbar.css'

interface PlayCtrlToolbarProps {
  /** The widget's box in page pixels, from the stage's corner. */
  elementBounding: Rect
  onColorPickerValueChange(color: PickedColor): void
  /** Has the widget around the toolbar drawn again. */
  forceUpdate(): void
}

const isOfAllElements = ({ type }: CtrlButton) => /(toTop|copy|delete)$/.test(type)

/** The buttons under the selected elements. Give each selection a toolbar of its own, keyed by it. */
export function PlayCtrlToolbar({ elementBounding, onColorPickerValueChange, forceUpdate }: PlayCtrlToolbarProps) {
  const [buttonList] = useState(() => new PlayCtrlButtonList({ forceUpdate, onColorPickerValueChange }))
  const [pickedColor, setPickedColor] = useState<{ type: string; color: string }>()
  const root = useRef<HTMLDivElement>(null)
  usePresses(root, {
    onButton: (type) => buttonList.press(type),
    onColor(color) {
      setPickedColor({ type: buttonList.curType, color })
      buttonList.updateColor(color)
    },
  })
  useDeleteKey(buttonList)
  const historyService = useService(IHistoryService)
  useEffect(() => {
    const forget = () => setPickedColor(undefined)
    const subscriptions = [historyService.onAfterUndo(forget), historyService.onAfterRedo(forget)]
    return () => subscriptions.forEach((subscription) => subscription.dispose())
  }, [historyService])

  const models = useService(ISelectionService).getSelectedElements()
  const stageSize = roomAboveTools(useService(IStageService))
  const buttons = buttonList.getList(models)
  const common = buttons.filter(isOfAllElements)
  const special = buttons.filter((button) => !isOfAllElements(button))
  const isSplit = common.length > 0 && special.length > 0

  const width = buttons.length * BUTTON_SIZE + (isSplit ? SPLIT_LINE_WIDTH : 0)
  const { x, y } = placeToolbar(elementBounding, width, stageSize)
  const { curType, isShowPick } = buttonList
  const view = (button: CtrlButton) => (
    <CtrlButtonView key={button.type} button={button} isActive={buttonList.isActive(button, models)} />
  )
  return (
    <div
      ref={root}
      id={PLAY_CTRL_TOOL_ID}
      className="orvu-ctrl-tool"
      style={{ left: x - elementBounding.x, top: y - elementBounding.y }}
    >
      {buttons.length > 0 && (
        <div className="ctrlBtnArea ctrlBtnArea-pc" style={{ width, height: BUTTON_SIZE }}>
          {isSplit ? (
            <>
              {special.map(view)}
              <div className="line" style={{ width: SPLIT_LINE_WIDTH }} />
              {common.map(view)}
            </>
          ) : (
            buttons.map(view)
          )}
        </div>
      )}
      {isShowPick && (
        <PlayColorPicker
          key={curType}
          y={y}
          parentHeight={BUTTON_SIZE}
          btnType={curType as ColorTarget}
          picked={pickedColor?.type === curType ? pickedColor.color : undefined}
        />
      )}
    </div>
  )
}

function CtrlButtonView({ button, isActive }: { button: CtrlButton; isActive: boolean }) {
  return (
    <div className={`ctrlBtn${isActive ? ' active' : ''}`} data-button={button.type}>
      <div className="icon">
        <i className={`demo-icon ${button.className}`} aria-hidden />
      </div>
      {button.text}
    </div>
  )
}

interface PressHandlers {
  onButton(type: string): void
  onColor(color: string): void
}

/** Presses never reach the stage, which listens to native events and would drop the selection. */
function usePresses(root: RefObject<HTMLElement>, handlers: PressHandlers) {
  const latest = useRef(handlers)
  useEffect(() => {
    latest.current = handlers
  })
  useEffect(() => {
    const press = (event: Event) => {
      // Also keeps the browser from making a press of the mouse out of a touch.
      event.preventDefault()
      event.stopPropagation()
      const { button, color } =
        (event.target as Element).closest<HTMLElement>('[data-button], [data-color]')?.dataset ?? {}
      if (button) latest.current.onButton(button)
      if (color) latest.current.onColor(color)
    }
    return bindEvents(root.current!, {
      mousedown: { handler: press },
      touchstart: { handler: press, options: { passive: false } },
    })
  }, [root])
}

/** The player's own tools lie over the lower edge of the stage. */
function roomAboveTools(stageService: IStageService): Size {
  const { width, height } = stageService.getSize()
  const stage = stageService.getStageRef()?.getBoundingClientRect()
  const tools = document.getElementById(STAGE_TOOL_LAYER_ID)?.getBoundingClientRect()
  return { width, height: stage && tools?.height ? Math.min(height, tools.top - stage.top) : height }
}

/**
 * Deletes like the button, where there is one. The press of the key may have deleted already; what is selected after
 * that, such as the rest of a group, stays.
 */
function useDeleteKey(buttonList: PlayCtrlButtonList) {
  const selectionService = useService(ISelectionService)
  useEffect(() => {
    const selected = () => selectionService.getSelectedElementIds().join()
    let pressedFor: string | undefined
    const press = ({ key, repeat }: KeyboardEvent) => {
      if (key === 'Delete' && !repeat) pressedFor = selected()
    }
    const release = (event: KeyboardEvent) => {
      if (event.key !== 'Delete' || pressedFor !== selected()) return
      // The rule of all shortcuts: keys that go into a text are none.
      if (areShortcutsOn() && hotkeys.filter(event)) buttonList.press('delete')
    }
    // Before any shortcut hears of it.
    document.addEventListener('keydown', press, true)
    document.addEventListener('keyup', release)
    return () => {
      document.removeEventListener('keydown', press, true)
      document.removeEventListener('keyup', release)
    }
  }, [buttonList, selectionService])
}
