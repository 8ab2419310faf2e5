import { orvuDepsContainer } from '../../kernel/di/container'
import { IConfigService } from '../../kernel/ids/IConfigService'
import { isKeyedNode } from '../../save-info/unknownFields'
import { sendWatched } from './sendWatched'

export interface CoursewareServiceReply<Data = any> {
  /** Missing or 0 after a success. */
  error_code?: number
  message?: string
  data?: Data
}

export interface CoursewareCall {
  method: 'GET' | 'POST' | 'DELETE'
  /** A path of the courseware service, or a whole address. */
  url: string
  /** A text is sent as it is, which signatures rely on. */
  data?: string | object | FormData
  params?: Record<string, unknown>
  headers?: Record<string, string>
  withCredentials?: boolean
  signal?: AbortSignal
  /** Hears whenever some more of a form has gone. */
  handleProgress?(): void
}

/** The service answered with an HTTP status that isn't a success. */
export class HttpStatusError extends Error {
  constructor(
    readonly status: number,
    readonly statusText: string,
  ) {
    super(`The courseware service answered with status ${status} ${statusText}`)
  }
}

/** For what is only read. A large courseware may take longer to save, and must not be saved twice. */
const readWithinMs = 30_000

export const readLimit = () => AbortSignal.timeout(readWithinMs)

const offline: CoursewareServiceReply<never> = { error_code: 10000, message: 'network error' }

export function getRequestBaseURL(): string | undefined {
  return orvuDepsContainer.get(IConfigService).getBaseURL()
}

/** Rejects only when no proper answer came. Refusals of the service are replies with an `error_code`. */
export async function coursewareRequest<Data = any>(call: CoursewareCall): Promise<CoursewareServiceReply<Data>> {
  if (globalThis.navigator?.onLine === false) return offline
  const { method, data, withCredentials, handleProgress, signal = method === 'GET' ? readLimit() : undefined } = call
  const isForm = data instanceof FormData
  const request: RequestInit = {
    method,
    body: data === undefined || isForm || typeof data === 'string' ? data : JSON.stringify(data),
    // A form says its own content type, which names the border between its parts.
    headers: { ...(!isForm && { 'Content-Type': 'application/json' }), ...call.headers },
    credentials: withCredentials ? 'include' : 'same-origin',
    signal,
  }
  const url = addressOf(call)
  const response = await (isForm && handleProgress
    ? sendWatched(url, data, handleProgress, signal)
    : fetch(url, request))
  if (!response.ok) throw new HttpStatusError(response.status, response.statusText)
  const reply: unknown = await response.json()
  // What stands in the place of the service may answer anything, and none of it is a success.
  if (!isKeyedNode(reply)) throw new Error('This is no answer of the courseware service.')
  const { error_code, code, message, ...content } = reply as Record<string, any>
  return { error_code: error_code || (code ?? error_code), message, data: content.data || content }
}

function addressOf({ url, params }: CoursewareCall): string {
  const base = url.startsWith('/orvu/') ? (getRequestBaseURL() ?? '') : ''
  return base + withQuery(url, params)
}

/** Leaves out what has no value. */
export function withQuery(url: string, params: Record<string, unknown> = {}): string {
  const query = Object.entries(params).filter(([, value]) => value !== undefined && value !== null)
  return query.length > 0 ? `${url}?${new URLSearchParams(query.map(([name, value]) => [name, String(value)]))}` : url
}
