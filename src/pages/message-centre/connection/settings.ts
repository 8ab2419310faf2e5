import { recordToBytes, textToBytes } from '@shared/message-packets'
import { isClientId } from '../request/ids'

/** What a user of the connection gives. */
export interface ConnectionOptions {
  /** A full "ws://" or "wss://" address, or the name of a host that knows it. */
  host?: string
  domain?: string
  appid?: string
  cid?: string
  uid?: string
  /** Password or login token. */
  pwd?: string
  token?: string
  platform?: number
  /** Sent at login. */
  data?: Uint8Array | object
  /** Seconds between two signs of life. */
  heartbeat?: number
  will?: Uint8Array | string
  env?: string
  maxMessageSize?: number
  /** Seconds to wait for a reply. */
  timeout?: number
  isAutoReconnect?: boolean
  /** Goes on also after the message centre has refused a login. */
  autoReconnectOnFail?: boolean
}

const version = '6.0.0-bate.9'

export function readSettings(options: ConnectionOptions) {
  const appid = options.appid?.trim()
  if (!appid) throw new Error('The message centre needs an appid to sign in.')
  const { data = {}, will = '' } = options
  return {
    host: options.host ?? options.domain ?? '',
    appid,
    cid: options.cid ?? '',
    uid: options.uid ?? '',
    pwd: options.pwd ?? options.token ?? '',
    platform: options.platform ?? 0,
    data: data instanceof Uint8Array ? data : recordToBytes(data),
    will: will instanceof Uint8Array ? will : textToBytes(will),
    heartbeat: options.heartbeat ?? 30,
    timeout: options.timeout ?? 30,
    env: options.env ?? 'browser',
    maxMessageSize: options.maxMessageSize,
    version,
  }
}

export type ConnectionSettings = ReturnType<typeof readSettings>

export const hasValidClientId = ({ cid }: ConnectionSettings) => cid === '' || isClientId(cid)
