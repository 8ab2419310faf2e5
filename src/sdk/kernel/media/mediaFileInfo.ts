import { getBlobFromUrl } from '../utils/fetchBlob'
import { getImageWH } from '../utils/pictures'
import { emptyMedia } from './createMediaElement'

/** What is known of a medium before it becomes an element. */
export interface MediaDescription {
  type: 'picture' | 'video' | 'audio' | (string & {})
  width?: unknown
  height?: unknown
  originWidth?: unknown
  originHeight?: unknown
  /** Seconds. */
  durationTime?: unknown
}

const neededFields: Record<string, (keyof MediaDescription)[]> = {
  video: ['width', 'height', 'durationTime'],
  picture: ['originWidth', 'originHeight'],
  audio: ['durationTime'],
}

export function needsMediaInfo(description: MediaDescription): boolean {
  const fields = neededFields[description.type]
  return !fields || fields.some((field) => typeof description[field] !== 'number')
}

/** Resolves when the medium can play or never will. */
function loaded(media: HTMLMediaElement, source: string): Promise<boolean> {
  return new Promise((resolve) => {
    media.addEventListener('canplay', () => resolve(true), { once: true })
    media.addEventListener('error', () => resolve(false), { once: true })
    // Players on phones load only what is about to play. Without sound the page may start it by itself.
    media.muted = true
    media.autoplay = true
    media.src = source
  })
}

/** Every side and the duration, in seconds, are 1 when the video can't be read. */
export async function probeVideo(url: string) {
  const video = document.createElement('video')
  const info = (await loaded(video, url))
    ? { width: video.videoWidth, height: video.videoHeight, duration: video.duration }
    : { width: 1, height: 1, duration: 1 }
  emptyMedia(video)
  return info
}

/** The duration, in seconds, is 1 when the sound can't be read. */
export async function probeAudio(url: string) {
  const audio = document.createElement('audio')
  document.body.append(audio)
  const duration = (await loaded(audio, url)) ? audio.duration : 1
  audio.remove()
  emptyMedia(audio)
  return { duration }
}

/** Both sides are 1 when the picture can't be read. */
export async function probeImage(url: string) {
  const { width, height } = await getImageWH(url)
  return { metaWidth: width, metaHeight: height }
}

export interface MediaInfo {
  width?: number
  height?: number
  /** Seconds. */
  duration?: number
  metaWidth?: number
  metaHeight?: number
  originWidth?: number
  originHeight?: number
}

const probes: Record<string, (url: string) => Promise<MediaInfo>> = {
  video: probeVideo,
  audio: probeAudio,
  async picture(url) {
    const { metaWidth, metaHeight } = await probeImage(url)
    return { metaWidth, metaHeight, originWidth: metaWidth, originHeight: metaHeight }
  },
}

export function probeMedia(url: string, type: string, withBlob: false): Promise<MediaInfo>
export function probeMedia(
  url: string,
  type: string,
  withBlob?: boolean,
): Promise<MediaInfo & { blob: Blob; arrayBuffer: ArrayBuffer }>
/** Measures a file and, unless told otherwise, fetches its content too. Rejects when that can't be fetched. */
export async function probeMedia(url: string, type: string, withBlob = true): Promise<MediaInfo> {
  const [content, info] = await Promise.all([withBlob ? getBlobFromUrl(url) : undefined, probes[type]?.(url)])
  return { ...content, ...info }
}
