import { crc32, deflateSync } from 'node:zlib'

/**
 * Files that student devices offer to the teacher's computer: a picture of their screen, a piece of homework. The
 * classroom service names them, the storage driver fetches them, so both make the same bytes from the same id.
 */
const kinds = {
  snapshot: { extension: 'png', make: (owner: string) => flatPng(320, 180, shadeOf(owner)) },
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

function flatPng(width: number, height: number, [red, green, blue]: readonly [number, number, number]) {
  const size = Buffer.alloc(8)
  size.writeUInt32BE(width, 0)
  size.writeUInt32BE(height, 4)
  // Eight bits a channel, colour without alpha.
  const head = Buffer.concat([size, Buffer.from([8, 2, 0, 0, 0])])
  const row = Buffer.concat([Buffer.from([0]), Buffer.alloc(width * 3, Buffer.from([red, green, blue]))])
  return Buffer.concat([
    Buffer.from('\x89PNG\r\n\x1a\n', 'latin1'),
    pngChunk('IHDR', head),
    pngChunk('IDAT', deflateSync(Buffer.concat(Array(height).fill(row)))),
    pngChunk('IEND', Buffer.alloc(0)),
  ])
}

function pngChunk(type: string, data: Buffer) {
  const body = Buffer.concat([Buffer.from(type, 'latin1'), data])
  const length = Buffer.alloc(4)
  length.writeUInt32BE(data.length)
  const check = Buffer.alloc(4)
  check.writeUInt32BE(crc32(body))
  return Buffer.concat([length, body, check])
}
