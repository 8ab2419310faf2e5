import { Emitter } from '../../kernel/base/Emitter'
import { leaveTheFloor, takeTheFloor, type MediaPlayer } from '../media/player/MediaPlayer'
import type { YouTubeLink } from './youTubeLink'

const SITE = 'https://www.youtube.com'

/** What the site's player says about itself. It sends what has changed. */
interface PlayerInfo {
  currentTime?: number
  duration?: number
  playerState?: number
  /** From 0 to 100. */
  volume?: number
  muted?: boolean
}

const PLAYING = 1
const BUFFERING = 3

/** The site's own player in a frame, driven by messages. None of the site's code runs in this page. */
export class YouTubePlayer implements MediaPlayer {
  readonly frame = document.createElement('iframe')
  readonly failed = false
  private info: PlayerInfo = {}
  private change = new Emitter<'volume' | 'playback'>()
  readonly onChange = this.change.event

  constructor({ videoId, startTime }: YouTubeLink, { isLooping = false, startsByItself = false } = {}) {
    this.info.currentTime = startTime
    const options = new URLSearchParams({
      enablejsapi: '1',
      controls: '0',
      playsinline: '1',
      origin: location.origin,
      start: String(Math.floor(startTime)),
      ...(startsByItself && { autoplay: '1' }),
      // The site repeats lists only.
      ...(isLooping && { loop: '1', playlist: videoId }),
    })
    this.frame.src = `${SITE}/embed/${encodeURIComponent(videoId)}?${options}`
    this.frame.allow = 'autoplay; encrypted-media'
    this.frame.addEventListener('load', () => this.post({ event: 'listening' }))
    window.addEventListener('message', this.receive)
  }

  get playing() {
    return this.info.playerState === PLAYING || this.waiting
  }

  get waiting() {
    return this.info.playerState === BUFFERING
  }

  get duration() {
    return this.info.duration ?? 0
  }

  get currentTime() {
    return this.info.currentTime ?? 0
  }

  get volume() {
    return (this.info.volume ?? 100) / 100
  }

  get muted() {
    return this.info.muted ?? false
  }

  async play() {
    this.command('playVideo')
  }

  pause() {
    this.command('pauseVideo')
  }

  stop() {
    this.pause()
    this.seek(0)
  }

  seek(seconds: number) {
    this.command('seekTo', seconds, true)
    this.take({ currentTime: seconds })
  }

  setVolume(volume: number) {
    this.command('setVolume', volume * 100)
    this.take({ volume: volume * 100 })
  }

  setMuted(muted: boolean) {
    this.command(muted ? 'mute' : 'unMute')
    this.take({ muted })
  }

  release() {
    window.removeEventListener('message', this.receive)
    this.change.dispose()
    leaveTheFloor(this)
  }

  private command(func: string, ...args: unknown[]) {
    this.post({ event: 'command', func, args })
  }

  private post(message: object) {
    this.frame.contentWindow?.postMessage(JSON.stringify(message), SITE)
  }

  private receive = ({ source, origin, data }: MessageEvent) => {
    if (source !== this.frame.contentWindow || origin !== SITE || typeof data !== 'string') return
    const { info } = JSON.parse(data)
    if (typeof info === 'object' && info !== null) this.take(info)
  }

  private take(info: PlayerInfo) {
    const wasPlaying = this.playing
    this.info = { ...this.info, ...info }
    if (this.playing && !wasPlaying) takeTheFloor(this)
    const isAboutSound = info.volume !== undefined || info.muted !== undefined
    if (isAboutSound) this.change.fire('volume')
    this.change.fire('playback')
  }
}
