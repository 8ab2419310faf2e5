import { type CSSProperties, useEffect, useRef, useState } from 'react'
import { LoggerClient } from '@pages/channels'
import type { FilePreviewVxData } from '@pages/files'
import { Spin } from '@pages/ui-kit'
import { isCovered } from '@shared/isForArea'
import type { PlayerMessage, ShownSlide } from '@shared/playerMessages'
import { LessonActivityPanel } from '../lesson-activity/LessonActivityPanel'
import { PreviewLayout } from '../PreviewLayout'
import { useNormalSizeForNextFile } from '../useNormalSizeForNextFile'
import { onPlayerMessage, playerAddress, showInPlayer } from './playerMessages'
import styles from './VxCloudPreview.module.css'

const panelInsetPx = 22

/** A courseware in the player, and over its interactive slides the button that hands them to the class. */
export function VxCloudPreview({ courseware }: { courseware: FilePreviewVxData }) {
  const frame = useRef<HTMLIFrameElement>(null)
  const address = courseware.vxPreviewUrl || playerAddress()
  const [loads, setLoads] = useState(0)
  const [lastShown, setLastShown] = useState<ShownSlide & { id: string }>()
  const [panelPlace, setPanelPlace] = useState<CSSProperties>()

  const id = `${courseware.vxFileUid} ${courseware.version ?? ''}`
  // Until another courseware is there, nothing is known of its slides.
  const shown = lastShown?.id === id ? lastShown : undefined
  useNormalSizeForNextFile(id)
  // Each page that loads hears it; a page that shows the courseware already does nothing.
  useEffect(() => {
    if (loads > 0) showInPlayer(frame.current!, courseware)
  }, [courseware, loads])

  useEffect(() => {
    const receive = (message: PlayerMessage) => {
      if (message.type === 'onSlideChange') setLastShown({ ...message.data, id })
      if (message.type === 'onSlideScaleChange') {
        const { scale, width } = message.data
        const besideSlide = (frame.current!.clientWidth - width) / 2
        setPanelPlace({ right: panelInsetPx + besideSlide, transform: `translate(0, -50%) scale(${scale})` })
      }
      if (message.type === 'onError') LoggerClient.error('courseware', courseware.vxFileUid, message.data)
      // Menus of this page close, and drags in it end, when the pointer is released anywhere.
      if (message.type === 'onPointerup') {
        document.dispatchEvent(new PointerEvent('pointerup', { bubbles: true, cancelable: true }))
      }
    }
    return onPlayerMessage(frame.current!, address, receive)
  }, [address, id, courseware.vxFileUid])

  // Keys turn pages also after the window was moved or maximised. To focus the player again would take the focus from a
  // text in it.
  useEffect(() => {
    const giveKeysToPlayer = () => {
      const player = frame.current!
      if (document.activeElement !== player && !isCovered(player)) player.focus()
    }
    document.addEventListener('pointerup', giveKeysToPlayer, true)
    return () => document.removeEventListener('pointerup', giveKeysToPlayer, true)
  }, [])

  return (
    <PreviewLayout fileName={courseware.vxFileName}>
      {loads === 0 && (
        <div className={styles.loading}>
          <Spin />
        </div>
      )}
      {shown?.activity.containActivity && (
        <div className={styles.panel} style={panelPlace}>
          <LessonActivityPanel
            data={{
              cwId: shown.vxpak.vxpakId,
              version: shown.vxpak.version,
              slideIndex: shown.slide.slideIndex,
              slideId: shown.slide.curSlideId,
              activityType: shown.activity.activityType,
            }}
          />
        </div>
      )}
      <iframe
        ref={frame}
        className={styles.player}
        src={address}
        aria-label={courseware.vxFileName}
        allow="autoplay; fullscreen"
        onLoad={() => setLoads(loads + 1)}
      />
    </PreviewLayout>
  )
}
