import { randomUUID } from 'node:crypto'
import {
  createReadStream,
  createWriteStream,
  existsSync,
  mkdirSync,
  mkdtempSync,
  rmSync,
  statSync,
  writeFileSync,
} from 'node:fs'
import { readFile, rename, rm } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { pipeline } from 'node:stream/promises'
import { byteRange } from '../../frame/byteRange'
import { type Call, Reply, type Routes, streaming } from '../../frame/routes'

/** The cloud's object storage: bytes by key, served with ranges so that media can be sought. */
export class ObjectStorage {
  private readonly isTemporary: boolean
  private readonly folder: string

  constructor(folder?: string) {
    this.isTemporary = folder === undefined
    this.folder = folder ?? mkdtempSync(join(tmpdir(), 'cloud-'))
    mkdirSync(this.folder, { recursive: true })
  }

  private pathOf(key: string) {
    return /^[\w-][\w.-]*$/.test(key) ? join(this.folder, key) : undefined
  }

  /** Keeps bytes that didn't come over the line, and gives their key. */
  put(name: string, bytes: Uint8Array) {
    writeFileSync(this.pathOf(name)!, bytes)
    return `files/${name}`
  }

  read(key: string) {
    return readFile(this.pathOf(key.replace(/^files\//, ''))!)
  }

  close() {
    if (this.isTemporary) rmSync(this.folder, { recursive: true, force: true })
  }

  readonly routes: Routes = {
    'PUT /files/:key': streaming(async ({ params, request }) => {
      const path = this.pathOf(params.key)
      if (!path) return new Reply(400)
      // Equal files have one key, and may come at the same time.
      const aside = `${path}.${randomUUID()}.part`
      try {
        await pipeline(request, createWriteStream(aside))
        await rename(aside, path)
      } catch (error) {
        await rm(aside, { force: true })
        throw error
      }
      return {}
    }),
    'GET /files/:key': (call) => this.serve(call),
    // Some viewers show the end of the address as the document's name.
    'GET /files/:key/:name': (call) => this.serve(call),
  }

  private async serve({ params, query, request, response }: Call) {
    const path = this.pathOf(params.key)
    if (!path || !existsSync(path)) return new Reply(404)
    const { size } = statSync(path)
    const { from, to, isPart, isMissing } = byteRange(request, size)
    if (isMissing) return new Reply(416, undefined, { 'content-range': `bytes */${size}` })

    const type = query.type ?? 'application/octet-stream'
    response.writeHead(isPart ? 206 : 200, {
      'content-type': type,
      // Anybody's files lie beside the school's own pages, so none may run as one. The browser's reader needs a plain page.
      ...(type !== 'application/pdf' && { 'content-security-policy': `default-src 'none'; sandbox` }),
      'content-length': to - from + 1,
      'accept-ranges': 'bytes',
      ...(isPart && { 'content-range': `bytes ${from}-${to}/${size}` }),
    })
    if (size === 0) return response.end()
    await pipeline(createReadStream(path, { start: from, end: to }), response)
  }
}
