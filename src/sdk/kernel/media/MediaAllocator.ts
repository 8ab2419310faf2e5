import { uuid } from '../utils/uuid'
import { audioHackManager } from './audioHackManager'
import { createMediaElement, emptyMedia, type MediaType, type OnMediaError } from './createMediaElement'

export interface MediaAllocation {
  media: HTMLMediaElement
  /** By which the element is given back. */
  allocId: string
}

/** Where elements that sound come from. The other arguments of `alloc` matter to pools only. */
export interface MediaSource {
  alloc(src?: string, autoFree?: boolean, forceNew?: boolean): Promise<MediaAllocation>
  allocSync(src?: string, autoFree?: boolean, forceNew?: boolean): MediaAllocation
  free(allocId: string): boolean
  freeAllMedia(): void
}

type MediaCallback = (media: HTMLMediaElement) => void

/** Makes a new element for every request, and can silence all that it has handed out. */
export class MediaAllocator implements MediaSource {
  readonly id = uuid()
  private audios = new Map<string, HTMLMediaElement>()
  private createCallbacks: MediaCallback[] = []
  private freeCallbacks: MediaCallback[] = []

  constructor(
    _options: unknown,
    private mediaType: MediaType,
    private onAudioError?: OnMediaError,
  ) {
    audioHackManager.add(this.id, this)
  }

  async alloc(src?: string) {
    return this.allocMedia(src)
  }

  allocSync(src?: string) {
    return this.allocMedia(src)
  }

  allocMedia(src?: string): MediaAllocation {
    const media = createMediaElement(this.mediaType, src, this.onAudioError)
    const allocId = uuid()
    this.audios.set(allocId, media)
    for (const callback of this.createCallbacks) callback(media)
    return { media, allocId }
  }

  registerCreateAuCb(callback: MediaCallback) {
    this.createCallbacks.push(callback)
  }

  registerFreeAuCb(callback: MediaCallback) {
    this.freeCallbacks.push(callback)
  }

  free(allocId: string) {
    const media = this.audios.get(allocId)
    if (media) {
      for (const callback of this.freeCallbacks) callback(media)
      emptyMedia(media)
      this.audios.delete(allocId)
    }
    return true
  }

  freeAllMedia() {
    for (const media of this.audios.values()) emptyMedia(media)
    this.audios.clear()
  }

  setAudioVolume(media: HTMLMediaElement | undefined, volume: number) {
    // A volume out of range throws, and then the old one is good enough.
    if (media && volume >= 0 && volume <= 1) media.volume = volume
  }

  setSilentMode() {
    for (const media of this.audios.values()) {
      media.currentTime = 0
      media.pause()
    }
  }

  cancelSilentMode() {}
}
