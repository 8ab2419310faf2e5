import { WindowKey } from '@shared/window-keys'
import { withWindowProvider } from '@pages/window-system'
import { BoardToolbar } from '../toolbar/BoardToolbar'
import styles from './ToolbarWindow.module.css'

/** The toolbar of a board that the board service draws. */
function ToolbarWindow() {
  return (
    <div className={styles.window}>
      <BoardToolbar />
    </div>
  )
}

export default withWindowProvider(WindowKey.blackBoardToolbar)(ToolbarWindow)
