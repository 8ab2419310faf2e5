import type { IncomingMessage, ServerResponse } from 'node:http'

export interface Call {
  /** Values of the `:name` pieces of the route's path. */
  params: Record<string, string>
  query: Record<string, string>
  headers: IncomingMessage['headers']
  /** Parsed JSON, a `FormData` for multipart bodies, a `Buffer` for anything else, `undefined` when empty. */
  body: any
  /** The body as it came, for signatures. */
  bytes: Buffer
  request: IncomingMessage
  response: ServerResponse
  /** Address of this program as the caller sees it, for links in answers. */
  origin: string
}

/** Returns the JSON body of the answer, or a `Reply` for anything beyond a 200 with JSON. */
export interface Handler {
  (call: Call): unknown
  readsBody?: boolean
}

/** For uploads of any size: the handler reads the request itself, `body` stays `undefined`. */
export const streaming = (handler: Handler): Handler => Object.assign(handler, { readsBody: true })

/** Keys read `GET /path/:name`. */
export type Routes = Record<string, Handler>

export class Reply {
  constructor(
    readonly status: number,
    readonly body?: unknown,
    readonly headers: Record<string, string> = {},
  ) {}
}

/** Finds the route of a request; plain paths win over those with `:name` pieces. */
export class Router {
  private readonly plain = new Map<string, Handler>()
  private readonly patterns: { method: string; pieces: string[]; handler: Handler }[] = []

  constructor(routes: Routes) {
    for (const [endpoint, handler] of Object.entries(routes)) {
      const [method, path] = endpoint.split(' ')
      if (path.includes(':')) this.patterns.push({ method, pieces: path.split('/'), handler })
      else this.plain.set(endpoint, handler)
    }
  }

  find(method: string, path: string): { handler: Handler; params: Record<string, string> } | undefined {
    const handler = this.plain.get(`${method} ${path}`)
    if (handler) return { handler, params: {} }
    const pieces = path.split('/')
    for (const pattern of this.patterns) {
      const params = pattern.method === method && matchPieces(pattern.pieces, pieces)
      if (params) return { handler: pattern.handler, params }
    }
    return undefined
  }
}

function matchPieces(pattern: string[], pieces: string[]) {
  if (pattern.length !== pieces.length) return undefined
  const params: Record<string, string> = {}
  for (const [index, piece] of pattern.entries()) {
    if (piece.startsWith(':')) params[piece.slice(1)] = decodeURIComponent(pieces[index])
    else if (piece !== pieces[index]) return undefined
  }
  return params
}

export async function readBytes(request: IncomingMessage) {
  const chunks: Buffer[] = []
  for await (const chunk of request) chunks.push(chunk)
  return Buffer.concat(chunks)
}

export async function parseBody(bytes: Buffer<ArrayBuffer>, type = ''): Promise<unknown> {
  if (bytes.length === 0) return undefined
  if (type.startsWith('multipart/form-data')) {
    return new Response(bytes, { headers: { 'content-type': type } }).formData()
  }
  // Some callers send JSON without saying so.
  try {
    return JSON.parse(bytes.toString())
  } catch {
    return bytes
  }
}
