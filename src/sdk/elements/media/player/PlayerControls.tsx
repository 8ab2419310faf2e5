import { useRef, type CSSProperties, type ReactNode } from 'react'
import { usePressShield } from '../../../ui/usePressShield'
import { timeText } from '../playPoints'
import type { MediaPlayer } from './MediaPlayer'
import { MutedIcon, PauseIcon, PlayIcon, SoundIcon } from './playerIcons'
import './player.css'

/** The controls show the player as it is when they are drawn; whoever uses them draws them again. */
interface ControlProps {
  player: MediaPlayer
}

interface PlayerButtonProps {
  label: string
  className?: string
  isPressed?: boolean
  isDisabled?: boolean
  onClick(): void
  children: ReactNode
}

export function PlayerButton({ label, className = '', isPressed, isDisabled, onClick, children }: PlayerButtonProps) {
  return (
    <button
      type="button"
      className={`orvu__player-button ${className}`}
      aria-label={label}
      title={label}
      aria-pressed={isPressed}
      disabled={isDisabled}
      data-orvu-cursor="pointer"
      onClick={onClick}
    >
      {children}
    </button>
  )
}

export function PlayButton({ player, className }: ControlProps & { className?: string }) {
  const { playing } = player
  return (
    <PlayerButton
      label={playing ? '暂停' : '播放'}
      className={className}
      onClick={() => (playing ? player.pause() : void player.play())}
    >
      {playing ? <PauseIcon /> : <PlayIcon />}
    </PlayerButton>
  )
}

interface SliderProps {
  label: string
  className: string
  value: number
  max: number
  onChange(value: number): void
}

function Slider({ label, className, value, max, onChange }: SliderProps) {
  const box = useRef<HTMLSpanElement>(null)
  // Dragging the slider must not drag the element.
  usePressShield(box)
  const filled = { '--filled': `${max > 0 ? (value / max) * 100 : 0}%` } as CSSProperties
  return (
    <span ref={box} className={`orvu__player-slider ${className}`} data-orvu-cursor="pointer">
      <input
        type="range"
        aria-label={label}
        min={0}
        max={max}
        step="any"
        value={value}
        style={filled}
        onChange={({ target }) => onChange(Number(target.value))}
      />
    </span>
  )
}

export function ProgressBar({ player }: ControlProps) {
  return (
    <Slider
      label="进度"
      className="orvu__player-progress"
      value={player.currentTime}
      max={player.duration}
      onChange={(seconds) => player.seek(seconds)}
    />
  )
}

export function PlayerTimes({ player }: ControlProps) {
  return (
    <span className="orvu__player-times">
      {timeText(player.currentTime)} / {timeText(player.duration)}
    </span>
  )
}

export function VolumeControls({ player }: ControlProps) {
  const isSilent = player.muted || player.volume === 0
  return (
    <>
      <PlayerButton label="静音" isPressed={player.muted} onClick={() => player.setMuted(!player.muted)}>
        {isSilent ? <MutedIcon /> : <SoundIcon />}
      </PlayerButton>
      <Slider
        label="音量"
        className="orvu__player-volume"
        value={player.muted ? 0 : player.volume}
        max={1}
        onChange={(volume) => {
          player.setVolume(volume)
          player.setMuted(false)
        }}
      />
    </>
  )
}

export function PlaybackFailure({ player }: ControlProps) {
  return (
    <span role="alert" className="orvu__player-failure">
      此视频暂无法播放,请稍后再试
      <button type="button" data-orvu-cursor="pointer" onClick={() => void player.play()}>
        重试
      </button>
    </span>
  )
}
