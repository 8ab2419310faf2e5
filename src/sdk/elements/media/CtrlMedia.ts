import type { IDisposable } from '../../kernel/base/Disposable'
import { Emitter } from '../../kernel/base/Emitter'
import { serviceAccessor } from '../../kernel/di/serviceAccessor'
import { recordStep } from '../../editing/history/recordStep'
import { CtrlElement } from '../../model/CtrlElement'
import type { ElementData } from '../../model/ElementData'
import type { TimeSpan } from '../../save-info/values/TimeSpanParser'
import type { MediaPlayer } from './player/MediaPlayer'

/** A part of the whole from 0 to 1, and the length of the whole in seconds. */
export interface PlaybackPosition {
  progress: number
  duration?: number
}

export interface Sound {
  /** From 0 to 1. */
  volume: number
  muted: boolean
}

/** What commands and hosts can do with an element that plays. Without a view that shows it there is no player. */
export class CtrlMedia<Data extends ElementData = ElementData> extends CtrlElement<Data> {
  protected player?: MediaPlayer
  private following?: IDisposable
  private playerChange = new Emitter()
  readonly onPlayerChange = this.playerChange.event

  getPlayer = () => this.player

  /** The model follows the player from now on. A new player begins where the model has been told to be. */
  setPlayer(player?: MediaPlayer) {
    this.following?.dispose()
    this.following = player?.onChange((what) => (what === 'volume' ? this.changeVolume(player) : this.follow(player)))
    this.player = player
    const startTime = this.data.get('currentTime')
    if (!player) this.note({ currentTime: 0 })
    else if (startTime && player.currentTime === 0) player.seek(startTime)
    this.playerChange.fire()
  }

  isInEditMode(): boolean {
    const config = serviceAccessor.configService
    return config.isEditMode() && !config.isLite()
  }

  setCurrentTime(seconds: number, applyToPlayer = true) {
    this.note({ currentTime: seconds })
    if (applyToPlayer) this.player?.seek(seconds)
  }

  getIsPlaying(): boolean {
    return this.player?.playing ?? false
  }

  play(_position?: PlaybackPosition) {
    return this.player?.play()
  }

  pause(_position?: PlaybackPosition) {
    this.player?.pause()
  }

  stop() {
    this.player?.stop()
  }

  /** Goes on with what starts by itself. A hidden element waits for its animation. */
  resume() {
    const startsByItself = this.data.get('elementBehavior')?.isAutoPlay && !this.isInEditMode()
    if (startsByItself && this.getElementShow()) void this.player?.play()
  }

  goto({ progress }: PlaybackPosition) {
    const duration = this.data.get('duration')
    if (duration) this.setCurrentTime(duration * progress)
  }

  /** Notes what the player does already. */
  changeVolume({ volume, muted }: Sound) {
    if (this.player) this.note({ volume, muted })
  }

  changePlayerVolume({ volume, muted }: Sound) {
    this.player?.setVolume(volume)
    this.player?.setMuted(muted)
  }

  setPlayPoints(playPoints: TimeSpan[], isRecorded = true) {
    const change = () => this.data.set('playPoints', playPoints)
    if (isRecorded) recordStep(change)
    else change()
  }

  private follow({ currentTime, duration }: MediaPlayer) {
    this.note({ currentTime, ...(duration && { duration }) })
  }

  /** All of these are attributes: playing is no edit, so undoing never takes it back. */
  private note(fields: { currentTime?: number; duration?: number; volume?: number; muted?: boolean }) {
    this.data.merge(fields)
  }
}
