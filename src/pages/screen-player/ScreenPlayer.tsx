import { forwardRef, memo, useEffect, useImperativeHandle, useRef } from 'react'
import type { VideoShm } from '@pages/classroom'
import { joinClasses, Spin } from '@pages/ui-kit'
import styles from './ScreenPlayer.module.css'
import { ScreenReceiveStatus } from './ScreenReceiver'
import { useScreenSharing } from './useScreenSharing'

export interface ScreenPlayerProps {
  videoShm?: VideoShm | null
  /** Of the box and of the picture, in CSS pixels. */
  displayWidth: number
  displayHeight: number
  className?: string
  /** Called with the status at first and after every change. */
  onStatus?: (status: ScreenReceiveStatus) => void
  /** false keeps the loading cover after the start, seen through. */
  hiddenLoadingWithStarted?: boolean
}

export interface ScreenPlayerHandle {
  start(): void
  stop(): void
}

/** Smaller screens load by the dozen, and turning dots would take the time that their first pictures need. */
const minSpinWidthPx = 300

/** A student's live screen. */
export const ScreenPlayer = memo(
  forwardRef<ScreenPlayerHandle, ScreenPlayerProps>(function ScreenPlayer(props, ref) {
    const { videoShm, displayWidth, displayHeight, className, onStatus, hiddenLoadingWithStarted = true } = props
    const canvas = useRef<HTMLCanvasElement>(null)
    const { startReceveVideo, pauseReceveVideo, status } = useScreenSharing(canvas, {
      videoShm,
      displayWidth,
      displayHeight,
    })
    useImperativeHandle(ref, () => ({ start: startReceveVideo, stop: pauseReceveVideo }))

    const source = videoShm?.sharedMemoryName
    useEffect(() => {
      startReceveVideo()
      return pauseReceveVideo
      // Only another source needs another start; the receiver reads everything else as it is.
      // eslint-disable-next-line react-hooks/exhaustive-deps
    }, [source])

    useEffect(() => {
      onStatus?.(status)
      // Another listener alone is no news.
      // eslint-disable-next-line react-hooks/exhaustive-deps
    }, [status])

    const size = { width: displayWidth, height: displayHeight }
    // As large as the next picture will be drawn. Until it comes, the last one is stretched to fit.
    const pictureSize = { width: Math.round(displayWidth), height: Math.round(displayHeight) }
    const hasStarted = status === ScreenReceiveStatus.started
    return (
      <div className={joinClasses(styles.player, className)} style={size}>
        {!(hasStarted && hiddenLoadingWithStarted) && (
          <div className={joinClasses(styles.cover, hasStarted && styles.started)} style={size}>
            {!hasStarted && displayWidth >= minSpinWidthPx && <Spin />}
          </div>
        )}
        <canvas ref={canvas} className={styles.picture} style={pictureSize} />
      </div>
    )
  }),
)
