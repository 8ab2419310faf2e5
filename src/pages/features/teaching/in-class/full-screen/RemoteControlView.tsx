import { useEffect, useRef, useState } from 'react'
import type { VideoShm } from '@pages/classroom'
import { ScreenPlayer } from '@pages/screen-player'
import { useCurrentWindow } from '@pages/window-system'
import styles from './RemoteControlView.module.css'
import { fitPicture } from './screenPlaces'
import { useRemoteInput } from './useRemoteInput'

interface RemoteControlViewProps {
  width: number
  videoShm?: VideoShm | null
  teachingDeviceUid: string
}

/** For the tools below the picture, which must not cover the student's desktop. */
const toolHeightPx = 64
/** The window has its new size and can take the focus only a moment after the view opens. */
const measureDelayMs = 100
const focusDelayMs = 500

const nothing = { width: 0, height: 0, position: { x: 0, y: 0 } }

/** A student's screen that the teacher works on. It stands in the window's top left corner. */
export function RemoteControlView({ width, videoShm, teachingDeviceUid }: RemoteControlViewProps) {
  const view = useRef<HTMLDivElement>(null)
  const [picture, setPicture] = useState(nothing)
  const { currentWindow } = useCurrentWindow()
  useRemoteInput(view, picture, teachingDeviceUid)

  useEffect(() => {
    const measure = () => {
      const { clientWidth, clientHeight } = view.current!
      setPicture(fitPicture({ width: clientWidth, height: clientHeight }))
    }
    const timer = setTimeout(measure, measureDelayMs)
    window.addEventListener('resize', measure)
    return () => {
      clearTimeout(timer)
      window.removeEventListener('resize', measure)
    }
  }, [width])
  useEffect(() => {
    const timer = setTimeout(() => currentWindow?.focus(), focusDelayMs)
    return () => clearTimeout(timer)
  }, [currentWindow])

  return (
    <div
      ref={view}
      className={styles.view}
      style={{ width, height: `calc(100vh - ${toolHeightPx}px)` }}
      onContextMenu={(event) => event.preventDefault()}
    >
      {picture.width > 0 && (
        <div className={styles.picture} style={{ left: picture.position.x, top: picture.position.y }}>
          <ScreenPlayer videoShm={videoShm} displayWidth={picture.width} displayHeight={picture.height} />
        </div>
      )}
    </div>
  )
}
