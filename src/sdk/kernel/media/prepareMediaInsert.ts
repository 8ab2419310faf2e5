import { getBlobFromUrl } from '../utils/fetchBlob'
import { md5 } from '../utils/md5'
import { getImageWH } from '../utils/pictures'
import { uuid } from '../utils/uuid'

/** What an element is to be made of. Sizes and durations that are missing are found out. */
export interface MediaRequest {
  type: 'picture' | 'video' | 'audio' | (string & {})
  source: string
  name?: string
  x?: number
  y?: number
  width?: number
  height?: number
  durationTime?: number
  originWidth?: number
  originHeight?: number
  [field: string]: unknown
}

type Fields = Record<string, unknown>

const needed: Record<string, (keyof MediaRequest)[]> = {
  video: ['width', 'height', 'durationTime'],
  picture: ['originWidth', 'originHeight'],
  audio: ['durationTime'],
}

function needsProbing(request: MediaRequest) {
  const fields = needed[request.type]
  return !fields || fields.some((field) => typeof request[field] !== 'number')
}

/** Resolves when the medium can play or never will. */
function loaded(media: HTMLMediaElement, source: string): Promise<boolean> {
  return new Promise((resolve) => {
    media.addEventListener('canplay', () => resolve(true), { once: true })
    media.addEventListener('error', () => resolve(false), { once: true })
    media.src = source
  })
}

const probes: Record<string, (source: string) => Promise<Fields>> = {
  async video(source) {
    const video = document.createElement('video')
    // Without sound the page may play it before the user has touched anything.
    video.muted = true
    video.autoplay = true
    const found = (await loaded(video, source))
      ? { width: video.videoWidth, height: video.videoHeight, duration: video.duration }
      : { width: 1, height: 1, duration: 1 }
    video.src = ''
    return found
  },
  async picture(source) {
    const { width, height } = await getImageWH(source)
    return { metaWidth: width, metaHeight: height, originWidth: width, originHeight: height }
  },
  async audio(source) {
    const audio = document.createElement('audio')
    document.body.append(audio)
    const duration = (await loaded(audio, source)) ? audio.duration : 1
    audio.remove()
    return { duration }
  },
}

async function probe(request: MediaRequest): Promise<Fields> {
  const id = uuid()
  if (!needsProbing(request)) return { id, ...request }
  const [{ blob, arrayBuffer }, found] = await Promise.all([
    getBlobFromUrl(request.source),
    probes[request.type]?.(request.source),
  ])
  return { id, ...found, ...request, hash: md5(arrayBuffer), size: blob.size }
}

const common = ['x', 'y', 'width', 'height', 'source', 'id', 'hash', 'extension']
const videoOnly = ['driveResId', 'spaceType', 'isOnline']

function prepare(type: string, fields: Fields): Fields {
  const pick = (names: string[]) => Object.fromEntries(names.map((name) => [name, fields[name]]))
  const { name, size = 0, metaWidth = 1, metaHeight = 1 } = fields
  if (type === 'picture') return { ...pick(common), metaWidth, metaHeight, pictureName: name, size }
  if (type === 'video') return { ...pick([...common, ...videoOnly]), name, size, fileKey: fields.filekey }
  if (type === 'audio') return { ...pick(common), metaWidth, metaHeight, name, size }
  return {}
}

/** Finds out what the creators of pictures, videos and sounds must know. A file that can't be fetched fails them all. */
export function prepareMediaInsert({ elements }: { elements: MediaRequest[] }): Promise<Fields[]> {
  return Promise.all(elements.map(async (request) => prepare(request.type, await probe(request))))
}
