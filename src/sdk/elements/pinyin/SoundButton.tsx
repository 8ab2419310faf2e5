/*
 * A button with a speaker sign for playing sound. It keeps no state: the caller says whether it is
 * dim or playing, and leaving out the handler disables it.
 */
import { useRef } from 'react'
import { usePressShield } from '../../ui/usePressShield'
import { SpeakerIcon } from '../elementIcons'

interface SoundButtonProps {
  className?: string
  label?: string
  isDim?: boolean
  isPlaying?: boolean
  /** Without it the button can't be pressed. */
  onClick?(): void
}

export function SoundButton({ className = '', label = '播放读音', isDim, isPlaying, onClick }: SoundButtonProps) {
  const button = useRef<HTMLButtonElement>(null)
  usePressShield(button)
  // States that are false or empty drop out, leaving no stray words in the class name.
  const states = [className, isDim && 'dim', isPlaying && 'playing'].filter(Boolean)
  return (
    <button
      ref={button}
      type="button"
      className={['sound', ...states].join(' ')}
      aria-label={label}
      data-orvu-cursor="pointer"
      disabled={!onClick}
      // Whoever writes in a cell goes on writing.
      onMouseDownCapture={(event) => event.preventDefault()}
      onClick={onClick}
    >
      <SpeakerIcon />
    </button>
  )
}
