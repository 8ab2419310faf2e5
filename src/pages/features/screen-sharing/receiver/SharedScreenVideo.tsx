import { useEffect, useRef } from 'react'
import type { Size } from '@shared/window-geometry'
import type { PhoneOffer } from '../screenSharingMessages'
import { answerPhone } from './answerPhone'
import { turnPicture } from './phonePicture'
import styles from './SharedScreenVideo.module.css'

interface SharedScreenVideoProps {
  offer: PhoneOffer
  /** Absent until the phone tells. */
  orientation?: number
  /** The window, or what it will be once it leaves full screen. */
  windowSize?: Size
  /** Absent until the first picture comes. */
  picture?: Size
  /** Phones change it while they share: with the network, and some when they are turned. */
  onPictureSize: (picture: Size) => void
  onLost: () => void
}

/** The phone's screen, upright, as large as the window lets it be. */
export function SharedScreenVideo(props: SharedScreenVideoProps) {
  const { offer, orientation, windowSize, picture, onPictureSize, onLost } = props
  const video = useRef<HTMLVideoElement>(null)
  const lose = useRef(onLost)
  useEffect(() => void (lose.current = onLost))
  useEffect(
    () =>
      answerPhone(offer, {
        onPicture: (stream) => (video.current!.srcObject = stream),
        onLost: () => lose.current(),
      }),
    [offer],
  )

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
      onResize={({ currentTarget: { videoWidth: width, videoHeight: height } }) => onPictureSize({ width, height })}
    />
  )
}
