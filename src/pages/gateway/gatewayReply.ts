import { isPlainObject, mapValues } from 'lodash-es'
import type { GatewayRequestOptions, GatewayResponse } from './types'

/** What answered wasn't the gateway: the sign-in page of a Wi-Fi, half a text, nothing. */
export class UnreadableReply extends Error {
  constructor() {
    super('请求失败')
  }
}

export const isEnvelope = (reply: unknown): reply is GatewayResponse => typeof (reply as any)?.code === 'string'

/** The data of a successful reply, as the request expects it. */
export function readData<Data>({ data }: GatewayResponse, expects: GatewayRequestOptions['expects']): Data {
  // The gateway leaves out empty lists.
  const found = expects === 'list' ? (data ?? []) : data
  if (expects && kindOf(found) !== expects) throw new UnreadableReply()
  return withoutGaps(found) as Data
}

/**
 * A gap among the records of a list would break the page that shows them, and again at every start where the list is
 * kept. Lists of plain values may go by their order.
 */
export function withoutGaps(data: unknown): unknown {
  if (!Array.isArray(data)) return isPlainObject(data) ? mapValues(data as object, withoutGaps) : data
  if (data.some((entry) => entry !== null && typeof entry !== 'object')) return data
  return data.filter((entry) => entry !== null).map(withoutGaps)
}

function kindOf(data: unknown) {
  if (Array.isArray(data)) return 'list'
  if (typeof data === 'string') return 'text'
  return typeof data === 'object' && data !== null ? 'record' : typeof data
}
