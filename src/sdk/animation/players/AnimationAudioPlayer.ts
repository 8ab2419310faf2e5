import { initMediaHack } from '../../kernel/media/initMediaHack'
import type { MediaSource } from '../../kernel/media/MediaAllocator'
import { animationAudioList } from '../records/animationAudioList'
import type { AnimationAudio } from '../records/AnimationSaveInfoParser'

/** Plays the sounds of animations. Sounds of one name share an element, and so the source that came first. */
export class AnimationAudioPlayer {
  private audios = new Map<string, HTMLMediaElement>()
  private mediaSource?: MediaSource

  async play({ name, source }: Partial<AnimationAudio> = {}) {
    if (!name || !source) return
    const audio = this.audios.get(name) ?? this.load(name, source)
    try {
      await audio?.play()
    } catch {
      // Cut short by `stopAll`, or refused because the page wasn't touched yet. The animation goes on without it.
    }
  }

  /** The element is there at once, so a sound that was stopped can't start late. */
  private load(name: string, source: NonNullable<AnimationAudio['source']>) {
    const builtIn = animationAudioList.find((sound) => sound.name === name)
    const ownAddress = typeof source === 'object' ? source.url : undefined
    const address = builtIn ? builtIn.source : ownAddress
    if (!address) return undefined
    this.mediaSource ??= initMediaHack().audioHack
    const { media } = this.mediaSource.allocSync(address)
    this.audios.set(name, media)
    return media
  }

  stopAll() {
    for (const audio of this.audios.values()) {
      audio.pause()
      audio.currentTime = 0
    }
  }

  /** Another courseware may have other sounds under the same names. */
  clear() {
    this.stopAll()
    this.audios.clear()
    this.mediaSource?.freeAllMedia()
  }
}

/** One for all players of the page. */
export const animationAudioPlayer = new AnimationAudioPlayer()
