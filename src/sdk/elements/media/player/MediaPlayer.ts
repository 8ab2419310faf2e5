import type { Event } from '../../../kernel/base/Emitter'

/** What plays a film or a sound, wherever it comes from. Times are in seconds, the volume runs from 0 to 1. */
export interface MediaPlayer {
  readonly playing: boolean
  /** Playing, but there is nothing to play yet. */
  readonly waiting: boolean
  /** Nothing can be played. */
  readonly failed: boolean
  /** 0 until it is known. */
  readonly duration: number
  readonly currentTime: number
  readonly volume: number
  readonly muted: boolean
  /** Tells which of the values above may be others now. */
  onChange: Event<'volume' | 'playback'>

  /** Loads the medium again when it has failed. Never rejects: when the browser refuses, the player stays paused. */
  play(): Promise<void>
  pause(): void
  /** Pauses and goes back to the start. */
  stop(): void
  seek(seconds: number): void
  setVolume(volume: number): void
  setMuted(isMuted: boolean): void
  /** Leaves the medium as it is, playing or not. */
  release(): void
}

let soundingPlayer: MediaPlayer | undefined

/** One element is heard at a time: whoever starts pauses the one before. */
export const takeTheFloor = (player: MediaPlayer) => {
  if (soundingPlayer !== player) soundingPlayer?.pause()
  soundingPlayer = player
}

export const leaveTheFloor = (player: MediaPlayer) => {
  if (soundingPlayer === player) soundingPlayer = undefined
}
