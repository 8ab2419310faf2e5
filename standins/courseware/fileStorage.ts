import { createHmac } from 'node:crypto'
import type { Control } from '../frame/control'
import { Reply } from '../frame/routes'
import { StandIn } from '../frame/standIn'
import type { CoursewareFile, CoursewareStore } from './coursewareStore'

/** What the links of an answer shall lead to, as the request for it says. */
export interface LinkWishes {
  /** Sizes that pictures fit into: `w` and `h` those of `url`, the others those of `miniUrl`. */
  w?: number
  h?: number
  miniWidth?: number
  miniHeight?: number
  /** How long they are valid. */
  expireSeconds?: number
}

const signingKey = 'only the storage knows it'

/** Keeps the files of the service at an address of its own, behind signed links that expire. */
export class FileStorage {
  private url = ''
  /** In place of what requests ask for. */
  linkSeconds?: number
  private readonly resized = new Map<string, Promise<Uint8Array>>()
  private readonly program: StandIn

  constructor(
    private readonly store: CoursewareStore,
    control: Control,
  ) {
    this.program = new StandIn(
      {
        name: 'courseware-files',
        isForOtherSites: (path) => path.startsWith('/files'),
        routes: {
          'GET /files/:hash': ({ params: { hash }, query, headers, response }) => {
            const { expires, size, signature } = query
            if (signature !== sign(hash, expires)) return new Reply(403, 'SignatureDoesNotMatch')
            if (Number(expires) < Date.now()) return new Reply(403, 'Request has expired')
            // A browser keeps the answer, and would give one that was for nobody else to those who ask as another site.
            response.removeHeader('Vary')
            return this.read(hash, size).then((bytes) => serve(bytes, headers.range))
          },
          'POST /files': async ({ body }) => {
            const file = body.get('file') as File
            const hash = store.receive(new Uint8Array(await file.arrayBuffer()))
            if (hash !== body.get('x:md5'))
              return { code: 4104, error_code: 4104, message: 'the file has another hash' }
            const data = { fileKey: body.get('key') ?? hash, downloadUrl: this.link(hash) }
            return { code: 0, error_code: 0, message: 'success', data }
          },
        },
      },
      control,
    )
  }

  async start() {
    this.url = (await this.program.listen()).url
  }

  close() {
    return this.program.close()
  }

  get uploadUrl() {
    return `${this.url}/files`
  }

  /** To the file itself, or to a picture that fits into `size`. */
  link(hash: string, { size = '', expireSeconds = 10_800 } = {}) {
    const expires = String(Date.now() + (this.linkSeconds ?? Number(expireSeconds)) * 1000)
    return `${this.url}/files/${hash}?${new URLSearchParams({ expires, size, signature: sign(hash, expires) })}`
  }

  /** Pictures have smaller versions. Not each has a name that tells what it is. */
  links({ hash, path }: Pick<CoursewareFile, 'hash' | 'path'>, wishes: LinkWishes) {
    const { w = 800, h = 450, miniWidth = 200, miniHeight = 112, expireSeconds } = wishes
    const link = (width: number, height: number) =>
      this.link(hash, { size: path.endsWith('.xml') ? '' : `${width}x${height}`, expireSeconds })
    return { url: link(w, h), miniUrl: link(miniWidth, miniHeight), originUrl: this.link(hash, { expireSeconds }) }
  }

  private async read(hash: string, size: string) {
    const bytes = this.store.read(hash)
    if (!bytes || !size) return bytes
    const key = `${hash} ${size}`
    // What isn't a picture stays as it is.
    if (!this.resized.has(key))
      this.resized.set(
        key,
        resize(bytes, size).catch(() => bytes),
      )
    return this.resized.get(key)
  }
}

const sign = (hash: string, expires: string) =>
  createHmac('sha1', signingKey).update(`${hash} ${expires}`).digest('base64')

async function resize(bytes: Uint8Array, size: string): Promise<Uint8Array> {
  const { default: sharp } = await import('sharp')
  const [width, height] = size.split('x').map(Number)
  return sharp(bytes).rotate().resize(width, height, { fit: 'inside', withoutEnlargement: true }).webp().toBuffer()
}

const svgType = 'image/svg+xml'
/** The only pictures that browsers don't know by their bytes. */
const isSvg = (bytes: Uint8Array) => /^\s*(<[?!][^]*)?<svg[\s>]/.test(new TextDecoder().decode(bytes.subarray(0, 4096)))

function serve(bytes: Uint8Array | undefined, range = '') {
  if (!bytes) return new Reply(404)
  const headers = {
    'content-type': isSvg(bytes) ? svgType : 'application/octet-stream',
    'accept-ranges': 'bytes',
    'cache-control': 'max-age=86400',
  }
  const [, first, last] = /^bytes=(\d+)-(\d*)$/.exec(range) ?? []
  if (first === undefined) return new Reply(200, bytes, headers)
  const part = bytes.subarray(Number(first), last === '' ? undefined : Number(last) + 1)
  const contentRange = `bytes ${first}-${Number(first) + part.length - 1}/${bytes.length}`
  return new Reply(206, part, { ...headers, 'content-range': contentRange })
}
