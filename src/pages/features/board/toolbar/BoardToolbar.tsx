import { WindowKey } from '@shared/window-keys'
import { useEffect } from 'react'
import { BoardMode } from '@pages/classroom'
import { GlobalStore } from '@pages/stores/global'
import { useCloseRequest, useCurrentWindow } from '@pages/window-system'
import { getBoardController } from '../controller'
import styles from './BoardToolbar.module.css'
import { Icon, type BoardIconName } from './Icon'
import { Menu } from './Menu'
import { Pager } from './Pager'

/** Windows in which board and toolbar are one. */
const ownBoards = new Set<string>([WindowKey.vxBlackBoard, WindowKey.vxComment])

/** The tools of the board that is open. It shows the board as the store holds it and keeps nothing itself. */
export function BoardToolbar() {
  useMenuClosesAtBlur()
  useCloseRequest(fold)
  useEscape(fold)
  return (
    <div className={styles.toolbar}>
      <Menu />
      <div className={styles.row}>
        <ModeButton mode={BoardMode.PEN} icon="pen" text="笔" />
        <ModeButton mode={BoardMode.ERASER} icon="eraser" text="橡皮" />
        <ToolButton icon="undo" text="撤销" onClick={() => getBoardController().undo()} />
        <i className={styles.divider} />
        <ToolButton icon="pack" text="收起" title="esc 结束书写" onClick={fold} />
        <Pager />
      </div>
    </div>
  )
}

/** Lets a stroke end first: a window that is hidden under the mouse button would take the next click, too. */
function fold() {
  const hide = () => void getBoardController().hide()
  if (document.querySelector('canvas:active')) addEventListener('pointerup', hide, { capture: true, once: true })
  else hide()
}

/** The first click takes the tool, the next opens its menu. */
function ModeButton({ mode, icon, text }: { mode: BoardMode; icon: BoardIconName; text: string }) {
  const isActive = (state = GlobalStore.get()) => state.getCurrentBoardConfig()?.mode === mode
  // Asked anew at the click: the second of two quick ones comes before the button is drawn again.
  const press = () => (isActive() ? GlobalStore.get().toggleVxBoardMenu() : getBoardController().switchMode(mode))
  return <ToolButton icon={icon} text={text} isActive={GlobalStore(isActive)} onClick={press} />
}

interface ToolButtonProps {
  icon: BoardIconName
  text: string
  title?: string
  isActive?: boolean
  onClick(): void
}

function ToolButton({ icon, text, title, isActive, onClick }: ToolButtonProps) {
  return (
    <button className={styles.tool} title={title} aria-pressed={isActive} onClick={onClick}>
      <Icon name={icon} />
      {text}
    </button>
  )
}

/** Closes an open menu first. */
function useEscape(leave: () => void) {
  const { currentWindow } = useCurrentWindow()
  // The window below keeps the keys otherwise, until the teacher has drawn the first line. Beside a board that another
  // program draws, that program has them.
  useEffect(() => {
    if (currentWindow && ownBoards.has(currentWindow.getKey())) currentWindow.focus()
  }, [currentWindow])
  useEffect(() => {
    const listen = (event: KeyboardEvent) => {
      if (event.key !== 'Escape') return
      if (GlobalStore.get().getCurrentBoardConfig()?.showMenu) GlobalStore.get().hideVxBoardMenu()
      else leave()
    }
    window.addEventListener('keydown', listen)
    return () => window.removeEventListener('keydown', listen)
  })
}

function useMenuClosesAtBlur() {
  const { currentWindow } = useCurrentWindow()
  useEffect(() => currentWindow?.on('blur', () => GlobalStore.get().hideVxBoardMenu()), [currentWindow])
}
