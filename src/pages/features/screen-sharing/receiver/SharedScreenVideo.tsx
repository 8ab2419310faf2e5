import { useEffect, useRef, useState } from 'react'
import type { Size } from '@shared/window-geometry'
import type { PhoneOffer } from '../screenSharingMessages'
import { answerPhone } from './answerPhone'
import { turnPicture } from './phonePicture'
import styles from './SharedScreenVideo.module.css'

interface SharedScreenVideoProps {
  offer: PhoneOffer
  orientation: number
  /** The window, or what it will be once it leaves full screen. */
  windowSize?: Size
  /** The first picture has come. */
  onReady: (picture: Size) => void
}

/** The phone's screen, upright, as large as the window lets it be. */
export function SharedScreenVideo({ offer, orientation, windowSize, onReady }: SharedScreenVideoProps) {
  const video = useRef<HTMLVideoElement>(null)
  const [picture, setPicture] = useState<Size>()
  useEffect(() => answerPhone(offer, (stream) => (video.current!.srcObject = stream)), [offer])

  const readSize = (): Size => ({ width: video.current!.videoWidth, height: video.current!.videoHeight })
  const { angle, swapped } = turnPicture(orientation, windowSize, picture)
  return (
    <video
      ref={video}
      className={styles.video}
      style={{
        width: swapped ? '100vh' : '100vw',
        height: swapped ? '100vw' : '100vh',
        transform: `rotate(${angle}deg)`,
      }}
      autoPlay
      playsInline
      onLoadedMetadata={() => onReady(readSize())}
      onResize={() => setPicture(readSize())}
    />
  )
}
