import { WindowKey } from '@shared/window-keys'
import { useEffect, useRef } from 'react'
import { useCurrentWindow, withWindowProvider } from '@pages/window-system'
import { BoardToolbar } from '../toolbar/BoardToolbar'
import styles from './ToolbarWindow.module.css'

/** The toolbar of a board that the board service draws. */
function ToolbarWindow() {
  const content = useWindowFitsContent()
  return (
    <div className={styles.window}>
      <div ref={content} className={styles.content}>
        <BoardToolbar />
      </div>
    </div>
  )
}

const firstPlace = { horizontal: 'center', bottom: 24 } as const

/** Our windows can't be see-through: a larger one would hide the board. Its lower left corner stays where it is. */
function useWindowFitsContent() {
  const { currentWindow } = useCurrentWindow()
  const content = useRef<HTMLDivElement>(null)
  useEffect(() => {
    if (!currentWindow) return
    let isPlaced = false
    const fit = () => {
      const { offsetWidth: width, offsetHeight: height } = content.current!
      const place = isPlaced ? { left: screenX, top: screenY + innerHeight - height } : firstPlace
      isPlaced = true
      void currentWindow.setSize(width, height, place)
    }
    const observer = new ResizeObserver(fit)
    observer.observe(content.current!)
    return () => observer.disconnect()
  }, [currentWindow])
  return content
}

export default withWindowProvider(WindowKey.blackBoardToolbar)(ToolbarWindow)
