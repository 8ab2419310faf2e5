import { os } from '../utils/os'
import { MediaType } from './createMediaElement'
import { MediaAllocator, type MediaSource } from './MediaAllocator'
import { MediaPool } from './MediaPool'

const POOL_SIZE = 42

/** Callers that care about errors watch their own element. */
const ignoreError = () => {}

/** The sources of everything that sounds or shows a film. Keep them, and give each element back when it is done. */
export function initMediaHack(options: object = {}, usePool = false, forceFresh = false) {
  const sourceOf = (mediaType: MediaType): MediaSource =>
    os.isIOS && usePool
      ? new MediaPool(POOL_SIZE, mediaType, forceFresh, ignoreError)
      : new MediaAllocator(options, mediaType, ignoreError)
  const audioHack = sourceOf(MediaType.Audio)
  const videoHack = sourceOf(MediaType.Video)
  return {
    audioHack,
    videoHack,
    freeAllMedia() {
      audioHack.freeAllMedia()
      videoHack.freeAllMedia()
    },
  }
}
