import { nanoid } from 'nanoid'

/** The desktop message that hands a page its port. Its body is empty; the port travels beside it. */
export const ON_IPC_MAIN_CONNECT = 'main_connect_brower_ipc'

export const MESSAGE_TYPE_INVOKE = 'invoke'
export const MESSAGE_TYPE_LISTEN = 'listenOn'
export const MESSAGE_TYPE_LISTEN_OFF = 'listenOff'
export const MESSAGE_TYPE_CALLBACK = 'callback'
export const MESSAGE_TYPE_LISTEN_EVENT = 'event'

interface Stamp {
  __IPC_: true
  /** Milliseconds since 1970, when the envelope was built. */
  timestamp: number
  uuid: string
  channel: string
}

export interface InvokeEnvelope extends Stamp {
  type: typeof MESSAGE_TYPE_INVOKE
  command: string
  args: unknown[]
}

export interface ListenEnvelope extends Stamp {
  type: typeof MESSAGE_TYPE_LISTEN
  command: string
  args: unknown[]
}

export interface ListenOffEnvelope extends Stamp {
  type: typeof MESSAGE_TYPE_LISTEN_OFF
  command: string
  /** The `uuid` of the subscription's "listenOn". */
  cbId: string
}

export interface CallbackEnvelope extends Stamp {
  type: typeof MESSAGE_TYPE_CALLBACK
  /** The `uuid` of the "invoke" that this answers. */
  cbId: string
  /** The answer, or the failure: a text or a record with `message`. */
  result?: unknown
  isSuccess: boolean
}

export interface EventEnvelope extends Stamp {
  type: typeof MESSAGE_TYPE_LISTEN_EVENT
  /** The `uuid` of the "listenOn" whose handler gets the event. */
  cbId: string
  /** The event's arguments, in order. */
  result: unknown[]
}

/** One message between a page and the desktop process. All channels of a window share one port. */
export type ChannelEnvelope = InvokeEnvelope | ListenEnvelope | ListenOffEnvelope | CallbackEnvelope | EventEnvelope

function stamp(channel: string): Stamp {
  return { __IPC_: true, timestamp: Date.now(), uuid: nanoid(), channel }
}

export function buildInvokeMessage(channel: string, command: string, args: unknown[]): InvokeEnvelope {
  return { ...stamp(channel), type: MESSAGE_TYPE_INVOKE, command, args }
}

export function buildListenMessage(channel: string, command: string, args: unknown[]): ListenEnvelope {
  return { ...stamp(channel), type: MESSAGE_TYPE_LISTEN, command, args }
}

export function buildListenerOffMessage(channel: string, command: string, cbId: string): ListenOffEnvelope {
  return { ...stamp(channel), type: MESSAGE_TYPE_LISTEN_OFF, command, cbId }
}

export function buildCallbackMessage(
  channel: string,
  cbId: string,
  result: unknown,
  isSuccess: boolean,
): CallbackEnvelope {
  return { ...stamp(channel), type: MESSAGE_TYPE_CALLBACK, cbId, result, isSuccess }
}

export function buildListenerEventMessage(channel: string, cbId: string, result: unknown[]): EventEnvelope {
  return { ...stamp(channel), type: MESSAGE_TYPE_LISTEN_EVENT, cbId, result }
}

export function validMessage(message: unknown): message is ChannelEnvelope {
  return typeof message === 'object' && message !== null && '__IPC_' in message
}
