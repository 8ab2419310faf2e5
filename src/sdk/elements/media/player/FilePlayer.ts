import { Emitter } from '../../../kernel/base/Emitter'
import { leaveTheFloor, takeTheFloor, type MediaPlayer } from './MediaPlayer'

const playbackEvents = [
  'timeupdate',
  'seeking',
  'seeked',
  'durationchange',
  'play',
  'playing',
  'pause',
  'waiting',
  'ended',
  'error',
]

/** Plays through an audio or video element of the page. */
export class FilePlayer implements MediaPlayer {
  private change = new Emitter<'volume' | 'playback'>()
  readonly onChange = this.change.event

  constructor(readonly media: HTMLMediaElement) {
    for (const name of playbackEvents) media.addEventListener(name, this.reportPlayback)
    media.addEventListener('volumechange', this.reportVolume)
    if (this.playing) takeTheFloor(this)
  }

  get playing() {
    return !this.media.paused && !this.media.ended
  }

  get waiting() {
    return this.playing && this.media.readyState < HTMLMediaElement.HAVE_FUTURE_DATA
  }

  /** Without an address the browser neither plays nor reports an error: the file is missing in the courseware. */
  get failed() {
    return this.media.error !== null || !this.media.src
  }

  /** Recordings of browsers don't say how long they are until they have been played. */
  get duration() {
    const { duration } = this.media
    return Number.isFinite(duration) ? duration : 0
  }

  get currentTime() {
    return this.media.currentTime
  }

  get volume() {
    return this.media.volume
  }

  get muted() {
    return this.media.muted
  }

  async play() {
    if (!this.media.src) return
    if (this.failed) this.media.load()
    try {
      await this.media.play()
    } catch {
      // The file's own event tells of it, and the view then says so.
    }
  }

  pause() {
    this.media.pause()
  }

  stop() {
    this.media.pause()
    this.media.currentTime = 0
  }

  // The element's own events come too late for a slider that is being dragged.

  seek(seconds: number) {
    this.media.currentTime = seconds
    this.change.fire('playback')
  }

  setVolume(volume: number) {
    this.media.volume = volume
    this.change.fire('volume')
  }

  setMuted(isMuted: boolean) {
    this.media.muted = isMuted
  }

  release() {
    for (const name of playbackEvents) this.media.removeEventListener(name, this.reportPlayback)
    this.media.removeEventListener('volumechange', this.reportVolume)
    this.change.dispose()
    leaveTheFloor(this)
  }

  private reportPlayback = ({ type }: Event) => {
    if (type === 'play') takeTheFloor(this)
    this.change.fire('playback')
  }

  private reportVolume = () => this.change.fire('volume')
}
