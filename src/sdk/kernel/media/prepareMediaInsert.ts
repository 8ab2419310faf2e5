import { pickBy } from 'lodash-es'
import { getBlobFromUrl } from '../utils/fetchBlob'
import { getHashFromBlob } from '../utils/md5'
import { uuid } from '../utils/uuid'
import { needsMediaInfo, probeMedia } from './mediaFileInfo'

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

async function probe(request: MediaRequest): Promise<Fields> {
  const id = uuid()
  if (!needsMediaInfo(request)) return { id, ...request }
  const { source, type } = request
  const [{ blob }, info] = await Promise.all([getBlobFromUrl(source, false), probeMedia(source, type, false)])
  const known = pickBy(request, (value) => value !== undefined)
  return { id, ...info, ...known, hash: await getHashFromBlob(blob), size: blob.size }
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
