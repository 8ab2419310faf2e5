import { initMediaHack } from '../../../kernel/media/initMediaHack'
import type { MediaAllocation } from '../../../kernel/media/MediaAllocator'
import type { DictationCardModel } from '../DictationCardModel'
import { dictationEvents } from '../dictationEvents'

const { audioHack } = initMediaHack()

/** Plays one clip at a time. */
export class ClipPlayer {
  private allocation?: MediaAllocation
  private onEnd?: () => void
  private isPaused = false

  constructor(private readonly card: DictationCardModel) {}

  /** Takes the place of the clip before. `onEnd` is also called for a clip that can't be played. */
  play(address: string, onEnd = () => {}) {
    this.onEnd = onEnd
    this.getMedia().src = address
    this.resume()
  }

  /** Also keeps a clip that is still loading from starting. What fails meanwhile ends with `resume`. */
  pause() {
    this.isPaused = true
    this.allocation?.media.pause()
  }

  resume() {
    const { onEnd } = this
    this.isPaused = false
    this.followVolume()
    this.allocation?.media.play().catch(({ name }: DOMException) => {
      // Pausing a clip that is loading, or replacing it, is no failure.
      if (name !== 'AbortError' && this.onEnd === onEnd) this.end()
    })
  }

  /** As loud as the card's slider says, unless a host turns the whole system up and down. */
  followVolume() {
    if (this.allocation)
      this.allocation.media.volume = dictationEvents.hasSystemVolume() ? 1 : this.card.data.get('volume')
  }

  release() {
    this.onEnd = undefined
    if (!this.allocation) return
    this.allocation.media.pause()
    audioHack.free(this.allocation.allocId)
    this.allocation = undefined
  }

  private getMedia(): HTMLMediaElement {
    if (!this.allocation) {
      this.allocation = audioHack.allocSync()
      for (const event of ['ended', 'error']) this.allocation.media.addEventListener(event, () => this.end())
    }
    return this.allocation.media
  }

  private end() {
    if (this.isPaused) return
    const { onEnd } = this
    this.onEnd = undefined
    onEnd?.()
  }
}
