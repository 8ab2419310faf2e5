import type { Headers } from '@shell/types'
import { type IncomingMessage, request as requestHttp, type ServerResponse } from 'node:http'
import { request as requestHttps } from 'node:https'
import { pipeline } from 'node:stream'

/** Answers requests with what the target says at the same path. */
export function forwardRequests(target: string, adaptHeaders: (headers: Headers) => Headers) {
  const base = new URL(target)
  const send = base.protocol === 'https:' ? requestHttps : requestHttp

  return (request: IncomingMessage, response: ServerResponse) => {
    const { host: _, origin: __, ...headers } = request.headers
    const forwarded = send(
      new URL(request.url ?? '/', base),
      { method: request.method, headers: adaptHeaders(headers as Headers) },
      (answer) => {
        response.writeHead(answer.statusCode ?? 502, answer.headers)
        pipeline(answer, response, () => {})
      },
    )
    forwarded.on('error', (error) => {
      if (response.headersSent) response.destroy()
      else response.writeHead(502).end(String(error))
    })
    // A page that gives up must not leave the rest running.
    response.on('close', () => forwarded.destroy())
    pipeline(request, forwarded, () => {})
  }
}
