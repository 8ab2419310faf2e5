/*
 * Lets the teacher set the volume on a slider, either in place or in a popup. During a drag the
 * position lives in local state, and outside one the slider shows the volume on the card. Presses
 * and releases go to the player's setVolume, which stores the value and makes it audible.
 */
import { useEffect, useRef, useState, type PointerEvent } from 'react'
import { SoundIcon } from '../../media/player/playerIcons'
import { DictationStatus } from '../DictationCardModel'
import type { DictationPlayer } from './DictationPlayer'

interface VolumeProps {
  player: DictationPlayer
}

const marks = [30, 50, 70, 90]

/** A bar on which the volume is set. It applies when the pointer goes down and when it comes up, not on the way. */
export function DictationVolumePanel({ player }: VolumeProps) {
  const [dragged, setDragged] = useState<number>()
  const volume = dragged ?? player.model.data.get('volume')

  const volumeAt = ({ currentTarget, clientX }: PointerEvent) => {
    const { left, width } = currentTarget.getBoundingClientRect()
    // Held between 0 and 1 and rounded to hundredths. On a bar that starts at 100 and is 400 wide,
    // a pointer at 250 gives 0.375 and so 0.38, and one at 600 gives 1.
    return Math.round(Math.min(Math.max((clientX - left) / width, 0), 1) * 100) / 100
  }
  const apply = (event: PointerEvent) => player.setVolume(volumeAt(event))
  return (
    <div className="orvu__dictation-volume">
      <SoundIcon width={24} height={24} />
      <div
        className="volume-process"
        role="slider"
        aria-label="音量"
        aria-valuenow={Math.round(volume * 100)}
        onPointerDown={(event) => {
          // The window isn't dragged meanwhile.
          event.stopPropagation()
          // With the pointer captured, moves and the release still arrive here after it has left
          // the bar.
          event.currentTarget.setPointerCapture(event.pointerId)
          setDragged(volumeAt(event))
          apply(event)
        }}
        onPointerMove={(event) => dragged !== undefined && setDragged(volumeAt(event))}
        onPointerUp={(event) => {
          event.stopPropagation()
          // React applies this together with the new volume, so the slider doesn't jump back in
          // between.
          setDragged(undefined)
          apply(event)
        }}
      >
        <div className="volume-bar">
          <div className="volume-current" style={{ width: `${volume * 100}%` }} />
        </div>
        {marks.map((mark) => (
          <span key={mark} className="volume-gap" style={{ left: `${mark}%` }}>
            {mark}
          </span>
        ))}
        <div className="volume-item" style={{ left: `${volume * 100}%` }} />
      </div>
    </div>
  )
}

/** The same in the header, while something is read. */
export function DictationPopupVolume({ player }: VolumeProps) {
  const [isOpen, setOpen] = useState(false)
  const box = useRef<HTMLDivElement>(null)
  useEffect(() => {
    if (!isOpen) return undefined
    const closeOutside = ({ target }: Event) => {
      if (!box.current!.contains(target as Node)) setOpen(false)
    }
    // The capture phase also notices presses whose propagation is stopped further down.
    document.addEventListener('pointerdown', closeOutside, true)
    return () => document.removeEventListener('pointerdown', closeOutside, true)
  }, [isOpen])

  const { dictationStatus } = player.getState()
  // The return stands after the hooks, which React needs in the same order at every render.
  if (dictationStatus !== DictationStatus.PREPARE && dictationStatus !== DictationStatus.DICTATION) return null
  const toggle = () => {
    setOpen(!isOpen)
    // A countdown that is already running would shrink the window while the slider is in use.
    player.stopModalTimer()
  }
  return (
    <div ref={box} className="orvu__dictation-popup-volumn">
      <button type="button" aria-label="调节音量" aria-expanded={isOpen} onClick={toggle}>
        <SoundIcon width={20} height={20} />
      </button>
      {isOpen && (
        <div className="popup">
          <DictationVolumePanel player={player} />
        </div>
      )}
    </div>
  )
}
