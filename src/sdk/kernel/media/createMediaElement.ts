/*
 * Builds video and audio elements and empties them again. An address passes through mediaAddress
 * first, and where that yields nothing the element is made without a real source. Errors go to the
 * caller's handler, save for the one kind that an element without a source raises.
 */
import { mediaAddress } from '@shared/judgeAddress'
import { os } from '../utils/os'

export enum MediaType {
  Video = 'Video',
  Audio = 'Audio',
}

export type OnMediaError = (code: number, message: string) => void

/** The source is not supported. Elements start without a source, so this one says nothing. */
const SOURCE_NOT_SUPPORTED = 4

export function createMediaElement(mediaType: MediaType, source?: string, onError?: OnMediaError): HTMLMediaElement {
  const src = mediaAddress(source) ?? ''
  const media = mediaType === MediaType.Video ? createVideo(src) : new Audio(src)
  media.addEventListener('error', () => {
    const { error } = media
    // Emptying an element sets its source to '' and so raises code 4 as well, which is dropped
    // here too.
    if (error && error.code !== SOURCE_NOT_SUPPORTED) onError?.(error.code, error.message)
  })
  return media
}

function createVideo(src: string) {
  const video = document.createElement('video')
  if (os.isIOS)
    for (const name of ['x5-playsinline', 'playsinline', 'webkit-playsinline']) video.setAttribute(name, 'true')
  if (os.isAndroid) video.setAttribute('x5-video-player-type', 'h5-page')
  video.setAttribute('preload', 'auto')
  video.setAttribute('crossorigin', 'anonymous')
  if (src) video.src = src
  video.style.width = '100%'
  video.style.height = '100%'
  return video
}

/** Lets go of what the element has loaded. */
export function emptyMedia(media: HTMLMediaElement) {
  media.src = ''
}
