import { WindowKey } from '@shared/window-keys'
import { useEffect, useState } from 'react'
import type { BoardType } from '@pages/classroom'
import { GlobalStore } from '@pages/stores/global'
import { joinClasses } from '@pages/ui-kit'
import { useCurrentWindow, withWindowProvider } from '@pages/window-system'
import { type AnnotationState, getLinuxBoardController } from '../controller'
import { BoardToolbar } from '../toolbar/BoardToolbar'
import { BoardCanvas } from './BoardCanvas'
import styles from './BoardWindow.module.css'
import { DesktopPicture } from './DesktopPicture'

/** A board that we draw ourselves: all its pages, of which one is seen, and the toolbar. */
function BoardWindow() {
  const { currentWindow, extraState } = useCurrentWindow<AnnotationState>()
  const type: BoardType = currentWindow?.getKey() === WindowKey.vxBlackBoard ? 'blackboard' : 'desktop'
  const board = GlobalStore(({ borderInstances }) => borderInstances[type], null)
  const [isFullScreen] = useState(
    () => GLOBAL_VARS.platform !== 'linux' || type === 'blackboard' || Boolean(currentWindow?.isFullScreen()),
  )
  useEffect(keepStrokesInside, [])
  useEffect(fitPagesToWindow, [])

  return (
    <div className={joinClasses(styles.window, styles[type], isFullScreen && styles.fullScreen)}>
      {type === 'desktop' && <DesktopPicture path={extraState?.desktopPicture} />}
      {board?.canvasIds?.map((canvasId, index) => (
        <div
          key={canvasId}
          className={styles.page}
          hidden={index + 1 !== board.pager.page}
          onClick={() => GlobalStore.get().hideVxBoardMenu()}
        >
          <BoardCanvas canvasId={canvasId} />
        </div>
      ))}
      <div className={styles.toolbar}>
        <BoardToolbar />
      </div>
    </div>
  )
}

/** A pen that leaves the window for a moment goes on with its stroke. */
function keepStrokesInside() {
  const stop = (event: Event) => event.stopPropagation()
  document.addEventListener('pointerleave', stop, true)
}

function fitPagesToWindow() {
  const fit = () => getLinuxBoardController().fitPages()
  window.addEventListener('resize', fit)
  return () => window.removeEventListener('resize', fit)
}

export default withWindowProvider(WindowKey.vxBlackBoard)(BoardWindow)
