/*
 * Lends out media elements and takes them back by id. Requests made through `alloc` before the
 * elements exist wait in a queue, which `init` serves in order; `allocSync` can't wait and throws
 * in that case, unless it may make a new element. Every loan goes through a slot, which resets the
 * element and stamps the loan with a time and an id. A loan ends through `free`, through the end
 * of playback if asked for, or when another request takes the slot over.
 */
import { minBy } from 'lodash-es'
import { uuid } from '../utils/uuid'
import { createMediaElement, emptyMedia, type MediaType, type OnMediaError } from './createMediaElement'
import type { MediaAllocation, MediaSource } from './MediaAllocator'

const DEFAULT_SIZE = 99
const LEAST_SIZE = 10

/** One element for its whole life, lent out again and again. */
class MediaPoolSlot {
  busy = false
  /** Milliseconds; 0 while free. */
  allocTime = 0
  allocId = ''

  constructor(private media: HTMLMediaElement) {}

  alloc(src = '', autoFree = false): MediaAllocation {
    const { media } = this
    this.busy = true
    this.allocTime = Date.now()
    // A fresh id for each loan: once a busy slot has changed hands, the earlier borrower's id
    // matches nothing, so its late `free` can't stop the new borrower's sound.
    this.allocId = uuid()
    media.src = src
    media.removeAttribute('controls')
    // A slot taken over while busy may still carry the listener of the earlier loan, which would
    // end this one at 'ended' even without `autoFree`.
    media.removeEventListener('ended', this.free)
    if (autoFree) media.addEventListener('ended', this.free)
    media.muted = false
    return { media, allocId: this.allocId }
  }

  /**
   * An arrow function in a field, so that `this` holds when the element calls it, and adding and
   * removing the listener name the same function.
   */
  free = () => {
    this.busy = false
    this.allocTime = 0
    this.allocId = ''
    this.media.removeEventListener('ended', this.free)
    emptyMedia(this.media)
    this.media.autoplay = false
  }
}

/**
 * A fixed set of elements. Some phones play only what was made during a touch, so the first touch or click makes them
 * all; when all are lent out, the one lent earliest changes hands.
 */
export class MediaPool implements MediaSource {
  private audioList: MediaPoolSlot[] = []
  private afterInit: (() => void)[] = []
  private inited = false

  constructor(
    private num = DEFAULT_SIZE,
    private mediaType: MediaType,
    private iosMediaForceAsyncGet = false,
    private onAudioError?: OnMediaError,
  ) {
    document.addEventListener('touchend', this.init)
    document.addEventListener('mouseup', this.init)
  }

  init = () => {
    // One tap can raise both 'touchend' and 'mouseup', so the first of them takes both listeners
    // away.
    this.stopWaiting()
    if (this.inited) return
    this.inited = true
    // A size of 0 falls back to `LEAST_SIZE`, while leaving the size undefined gives
    // `DEFAULT_SIZE`.
    this.audioList = Array.from({ length: this.num || LEAST_SIZE }, () => new MediaPoolSlot(this.getMedia()))
    // The list must be filled by now, since the callbacks take slots from it. `splice(0)` empties
    // the queue, so that no request is answered twice.
    for (const callback of this.afterInit.splice(0)) callback()
  }

  alloc(src?: string, autoFree?: boolean, forceNew = false): Promise<MediaAllocation> {
    // A forced new element doesn't depend on the list, so it needn't wait for the first touch.
    if (this.inited || (this.iosMediaForceAsyncGet && forceNew))
      return Promise.resolve(this.allocSync(src, autoFree, forceNew))
    return new Promise((resolve) => {
      this.afterInit.push(() => resolve(this.allocAudio(src, autoFree)))
    })
  }

  allocSync(src?: string, autoFree?: boolean, forceNew = false): MediaAllocation {
    // This slot never joins `audioList`: it can't be lent again, and `free` of the pool answers
    // false for its id. With `autoFree` it still empties itself when playback ends.
    if (this.iosMediaForceAsyncGet && forceNew) return new MediaPoolSlot(this.getMedia()).alloc(src, autoFree)
    return this.allocAudio(src, autoFree)
  }

  allocAudio(src?: string, autoFree?: boolean): MediaAllocation {
    // Free slots come first, in list order. If all are busy, the smallest `allocTime` loses its
    // loan: of 100, 250 and 180 the slot with 100 is taken. An empty list gives undefined.
    const slot = this.audioList.find(({ busy }) => !busy) ?? minBy(this.audioList, 'allocTime')
    if (!slot) throw new Error('The media pool is empty until the first touch or click in the page.')
    return slot.alloc(src, autoFree)
  }

  free(allocId: string) {
    const slot = this.audioList.find((candidate) => candidate.allocId === allocId)
    slot?.free()
    // False means that no slot holds this loan any more, for instance because it ended by itself
    // or was taken over.
    return slot !== undefined
  }

  freeAllMedia() {
    for (const slot of this.audioList) slot.free()
    this.audioList = []
    this.stopWaiting()
  }

  getMedia() {
    return createMediaElement(this.mediaType, '', this.onAudioError)
  }

  private stopWaiting() {
    document.removeEventListener('touchend', this.init)
    document.removeEventListener('mouseup', this.init)
  }
}
