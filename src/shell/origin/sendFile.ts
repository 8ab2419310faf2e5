import { createReadStream } from 'node:fs'
import { stat } from 'node:fs/promises'
import type { IncomingMessage, ServerResponse } from 'node:http'
import { extname } from 'node:path'
import { pipeline } from 'node:stream'

/** By the ending of the file. */
export const contentTypes: Record<string, string> = {
  '.html': 'text/html; charset=utf-8',
  '.js': 'text/javascript; charset=utf-8',
  '.mjs': 'text/javascript; charset=utf-8',
  '.css': 'text/css; charset=utf-8',
  '.json': 'application/json; charset=utf-8',
  '.txt': 'text/plain; charset=utf-8',
  '.wasm': 'application/wasm',
  '.svg': 'image/svg+xml',
  '.png': 'image/png',
  '.jpg': 'image/jpeg',
  '.jpeg': 'image/jpeg',
  '.gif': 'image/gif',
  '.webp': 'image/webp',
  '.bmp': 'image/bmp',
  '.ico': 'image/x-icon',
  '.pdf': 'application/pdf',
  '.mp3': 'audio/mpeg',
  '.wav': 'audio/wav',
  '.ogg': 'audio/ogg',
  '.m4a': 'audio/mp4',
  '.mp4': 'video/mp4',
  '.m4v': 'video/mp4',
  '.webm': 'video/webm',
  '.mov': 'video/quicktime',
  '.ttf': 'font/ttf',
  '.otf': 'font/otf',
  '.woff': 'font/woff',
  '.woff2': 'font/woff2',
}

/** Sends a file, or the part of it that is asked for: media elements seek by byte ranges. */
export async function sendFile(path: string, request: IncomingMessage, response: ServerResponse, caching = 'no-cache') {
  const file = await stat(path).catch(() => undefined)
  if (!file?.isFile()) return void response.writeHead(404).end()

  const changed = file.mtime.toUTCString()
  response.setHeader('Content-Type', contentTypes[extname(path).toLowerCase()] ?? 'application/octet-stream')
  response.setHeader('Accept-Ranges', 'bytes')
  response.setHeader('Last-Modified', changed)
  response.setHeader('Cache-Control', caching)
  if (request.headers['if-modified-since'] === changed) return void response.writeHead(304).end()

  const range = parseRange(request.headers.range, file.size)
  if (range === 'beyond the end') return void response.writeHead(416, { 'Content-Range': `bytes */${file.size}` }).end()
  const { start, end } = range ?? { start: 0, end: file.size - 1 }
  response.writeHead(range ? 206 : 200, {
    'Content-Length': end - start + 1,
    ...(range && { 'Content-Range': `bytes ${start}-${end}/${file.size}` }),
  })
  if (request.method === 'HEAD' || file.size === 0) return void response.end()
  // A page that stops loading half-way ends the stream; there is nobody left to tell.
  pipeline(createReadStream(path, { start, end }), response, () => {})
}

/** Both ends are included. Ranges that aren't understood count as none, as the protocol wants it. */
export function parseRange(header: string | undefined, size: number) {
  const [, from, to] = /^bytes=(\d*)-(\d*)$/.exec(header ?? '') ?? []
  if (!from && !to) return undefined
  const start = from ? Number(from) : Math.max(0, size - Number(to))
  const end = from && to ? Math.min(Number(to), size - 1) : size - 1
  return start >= size || start > end ? 'beyond the end' : { start, end }
}
