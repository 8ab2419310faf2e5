import { initMediaHack } from '../../kernel/media/initMediaHack'
import type { MediaSource } from '../../kernel/media/MediaAllocator'

type OnEnd = () => void

/**
 * Plays recordings one after the other. Every caller hears when its own recording is over, be it that it has ended, that
 * it can't be played or that the list was dropped.
 */
export class PinyinAudioPlayList {
  /** Addresses that wait. */
  private audioPlayList: string[] = []
  /** In the order of the recordings. That of the one that is playing comes first. */
  private audioCbList: OnEnd[] = []
  private audioHack?: MediaSource
  /** Gives back the element of the recording that is playing. */
  private release?: () => void

  get isPlaying(): boolean {
    return this.release !== undefined
  }

  hasPlayList(): boolean {
    return this.audioPlayList.length > 0
  }

  playAudio(address: string, onEnd: OnEnd) {
    this.audioPlayList.push(address)
    this.audioCbList.push(onEnd)
    this.handlePlay()
  }

  /** Drops what plays and what waits. */
  stopPlayingAudio() {
    this.audioPlayList = []
    this.release?.()
    // Whoever hears of it may play something new at once.
    for (const onEnd of this.audioCbList.splice(0)) onEnd()
  }

  private handlePlay() {
    if (this.isPlaying || !this.hasPlayList()) return
    const source = (this.audioHack ??= initMediaHack().audioHack)
    const { media, allocId } = source.allocSync(this.audioPlayList.shift())
    const listening = new AbortController()
    const { signal } = listening
    this.release = () => {
      this.release = undefined
      listening.abort()
      media.pause()
      source.free(allocId)
    }
    const end = () => {
      if (signal.aborted) return
      this.release?.()
      this.audioCbList.shift()?.()
      this.handlePlay()
    }
    media.addEventListener('ended', end, { signal })
    media.addEventListener('error', end, { signal })
    // Whoever silences the page stops and rewinds all that sounds in it.
    media.addEventListener('pause', () => media.currentTime === 0 && this.stopPlayingAudio(), { signal })
    media.play().catch(end)
  }
}
