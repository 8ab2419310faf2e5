import hotkeys from 'hotkeys-js'
import { addKeyBoardEvent } from '../core/stage/addKeyBoardEvent'
import { orvuDepsContainer } from '../kernel/di/container'
import { ICommandService, type CommandName } from '../kernel/ids/ICommandService'
import { IConfigService } from '../kernel/ids/IConfigService'
import { ISelectionService } from '../kernel/ids/ISelectionService'
import { IStageService } from '../kernel/ids/IStageService'
import { isForStage } from '../kernel/utils/isForStage'
import { textEditorManager } from '../text-layer/textEditorManager'

const selectedIds = () => [...orvuDepsContainer.get(ISelectionService).getSelectedElementIds()]

interface Shortcut {
  key: string[]
  command: CommandName
  params?(): unknown
  /** However long the key is held. */
  isOncePerPress?: boolean
}

const shortcuts: Shortcut[] = [
  { key: ['cmd+z', 'ctrl+z'], command: 'undo' },
  { key: ['cmd+shift+z', 'ctrl+shift+z'], command: 'redo' },
  { key: ['cmd+a', 'ctrl+a'], command: 'selectAll' },
  {
    key: ['backspace', 'delete'],
    command: 'deleteElements',
    params: () => ({ elemIds: selectedIds() }),
    // The rest of a group may be selected after the first time.
    isOncePerPress: true,
  },
  { key: ['right', 'down', 'pagedown'], command: 'nextPage' },
  { key: ['left', 'up', 'pageup'], command: 'prevPage' },
]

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

/** The keys that drive a running player, for as long as the page lives. Hosts may add their own. */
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
  for (const { key, command, params, isOncePerPress } of shortcuts)
    addKeyBoardEvent({
      key,
      eventHandler({ repeat }) {
        if (repeat && isOncePerPress) return
        // Something is enlarged above the slide.
        if (orvuDepsContainer.get(IStageService).getHiddenSlideState()) return
        void orvuDepsContainer.get(ICommandService).executeCommand(command, params?.())
      },
    })
}
