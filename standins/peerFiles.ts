import { crc32 } from 'node:zlib'
import { makePng } from './png'

/**
 * Files that student devices offer to the teacher's computer: a picture of their screen, a piece of homework. The
 * classroom service names them, the storage driver fetches them, so both make the same bytes from the same id.
 */
const kinds = {
  snapshot: { extension: 'png', make: (owner: string) => makePng(320, 180, () => shadeOf(owner)) },
  homework: { extension: 'txt', make: (owner: string) => Buffer.from(`课堂作业\n${owner}\n`) },
  clipboard: { extension: 'txt', make: (owner: string) => Buffer.from(`来自 ${owner} 的剪贴板文本。`.repeat(80)) },
}

export function peerFile(kind: keyof typeof kinds, owner: string) {
  return {
    fileCid: `peer.${kind}.${owner}`,
    fileName: `${owner}.${kinds[kind].extension}`,
    fileSize: kinds[kind].make(owner).length,
  }
}

export function readPeerFile(cid: string): Buffer | undefined {
  const [prefix, kind, owner] = cid.split('.')
  return prefix === 'peer' && Object.hasOwn(kinds, kind) ? kinds[kind as keyof typeof kinds].make(owner) : undefined
}

const shadeOf = (owner: string) => [60, 90 + (crc32(owner) % 120), 160] as const
