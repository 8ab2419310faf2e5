import { initMediaHack } from '../../../../kernel/media/initMediaHack'
import type { MediaAllocation } from '../../../../kernel/media/MediaAllocator'

export type ActivityAudioChannel = 'COMMON' | 'EFFECT1' | 'EFFECT2' | 'BG'

interface Playback {
  type: ActivityAudioChannel
  /** By default the sound that the channel has. */
  src?: string
  isRestart?: boolean
  muted?: boolean
  loop?: boolean
  /** Once, at the next end of a sound on the channel: that of the following sound when this one is replaced. */
  ended?(): void
}

/** Plays one sound at a time on each channel. */
export class ActivityAudioPool {
  private readonly audioHack = initMediaHack().audioHack
  private readonly audios = new Map<ActivityAudioChannel, MediaAllocation>()

  /** False when the browser doesn't play the sound. Then `ended` isn't called. */
  async play({ type, src, isRestart, muted = false, loop = false, ended }: Playback): Promise<boolean> {
    const audio = this.getAudio(type)
    if (src) {
      audio.src = src
      audio.load()
    }
    if (isRestart) audio.currentTime = 0
    audio.loop = loop
    audio.muted = muted
    if (ended) audio.addEventListener('ended', ended, { once: true })
    try {
      // A sound that takes the place of another one may be refused at first.
      await audio.play().catch(() => audio.play())
      return true
    } catch {
      if (ended) audio.removeEventListener('ended', ended)
      return false
    }
  }

  /** The element that plays the channel's sounds. */
  getAudio(channel: ActivityAudioChannel): HTMLMediaElement {
    const allocation = this.audios.get(channel) ?? this.audioHack.allocSync()
    this.audios.set(channel, allocation)
    return allocation.media
  }

  /** Also for the sounds to come, on the channels that have played. */
  setSilent() {
    for (const { media } of this.audios.values()) media.volume = 0
  }

  cancelSilent() {
    for (const { media } of this.audios.values()) media.volume = 1
  }

  resetAudios() {
    for (const { media, allocId } of this.audios.values()) {
      media.pause()
      this.audioHack.free(allocId)
    }
    this.audios.clear()
  }
}
