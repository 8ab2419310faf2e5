import hotkeys from 'hotkeys-js'
import { addKeyBoardEvent } from '../core/stage/addKeyBoardEvent'
import { orvuDepsContainer } from '../kernel/di/container'
import { ICommandService, type CommandName } from '../kernel/ids/ICommandService'
import { IConfigService } from '../kernel/ids/IConfigService'
import { IHistoryService } from '../kernel/ids/IHistoryService'
import { IHyperlinkService } from '../kernel/ids/IHyperlinkService'
import { ISelectionService } from '../kernel/ids/ISelectionService'
import { isForStage } from '../kernel/utils/isForStage'
import { uuid } from '../kernel/utils/uuid'
import { textEditorManager } from '../text-layer/textEditorManager'

const selectedIds = () => [...orvuDepsContainer.get(ISelectionService).getSelectedElementIds()]
const isEditing = () => orvuDepsContainer.get(IConfigService).isEditMode()

interface Shortcut {
  key: string[]
  command: CommandName
  params?(): unknown
  isOff?(): boolean
}

const shortcuts: Shortcut[] = [
  { key: ['cmd+z', 'ctrl+z'], command: 'undo' },
  { key: ['cmd+shift+z', 'ctrl+shift+z', 'ctrl+y'], command: 'redo' },
  { key: ['cmd+a', 'ctrl+a'], command: 'selectAll' },
  { key: ['backspace', 'delete'], command: 'deleteElements', params: () => ({ elemIds: selectedIds() }) },
  {
    key: ['cmd+k', 'ctrl+k'],
    command: 'showHyperlinkModal',
    params: () => selectedIds()[0],
    isOff: () => !isEditing() || !canHaveLink(),
  },
  { key: ['pagedown'], command: 'nextPage' },
  { key: ['pageup'], command: 'prevPage' },
]

function canHaveLink() {
  const elements = orvuDepsContainer.get(ISelectionService).getSelectedElements()
  return elements.length === 1 && orvuDepsContainer.get(IHyperlinkService).canAttachHyperlink(elements)
}

const arrows = { left: 'LEFT', up: 'UP', right: 'RIGHT', down: 'DOWN' }
/** Of the steps of one arrow that is held down, which are undone together. */
let arrowSeries = ''

/** Moves what is selected in the editor. Otherwise the arrows turn the pages. */
function onArrow(key: keyof typeof arrows, { repeat }: KeyboardEvent) {
  const commands = orvuDepsContainer.get(ICommandService)
  if (!isEditing() || selectedIds().length === 0) {
    void commands.executeCommand(key === 'right' || key === 'down' ? 'nextPage' : 'prevPage')
    return
  }
  if (!repeat) arrowSeries = uuid()
  const history = orvuDepsContainer.get(IHistoryService)
  history.startRecord(arrowSeries)
  try {
    void commands.executeCommand('moveElement', { direction: arrows[key] })
  } finally {
    history.endRecord()
  }
}

/** The page may live on without a player. */
const isRunning = () => orvuDepsContainer.isBound(ICommandService)

/** Keys that go into a text are no shortcuts. Only the slide's history undoes what was typed into an element. */
const isShortcut = (event: KeyboardEvent) =>
  isRunning() && isForStage(event) && (!textEditorManager.isAnyTextEditing() || isForWriting(event))

/** Undo, redo, and the link of the selected letters. */
const isForWriting = ({ code, ctrlKey, metaKey }: KeyboardEvent) =>
  ['KeyZ', 'KeyY', 'KeyK'].includes(code) && (ctrlKey || metaKey)

/** A page may start players one after another; the keys reach the one that runs. */
let isInstalled = false

/** The keys that drive a running player, for as long as the page lives. */
export function initPlayShortcuts() {
  const { stageContainerId = 'StageWrap', focusKeyboard = true } =
    orvuDepsContainer.get(IConfigService).getUserInterface().kernel?.stage ?? {}
  const stage = document.getElementById(stageContainerId)
  if (stage) {
    stage.tabIndex = -1
    if (focusKeyboard) stage.focus()
  }
  if (isInstalled) return
  isInstalled = true
  hotkeys.filter = isShortcut
  for (const { key, command, params, isOff } of shortcuts)
    addKeyBoardEvent({
      key,
      eventHandler() {
        if (!isOff?.()) void orvuDepsContainer.get(ICommandService).executeCommand(command, params?.())
      },
    })
  for (const key of Object.keys(arrows) as (keyof typeof arrows)[])
    addKeyBoardEvent({ key, eventHandler: (event) => onArrow(key, event) })
}
