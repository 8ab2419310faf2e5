import type { Unsubscribe } from '../exposed'
import type { ServiceRpcPush } from '../service-rpc'
import type { ChannelContract } from './channelContract'

/** "Silent": a call waits, and nothing at all has come from the service for some seconds. */
export type LinkEvent = 'Message' | 'Open' | 'Close' | 'Error' | 'Silent'

/** The raw link to a local service. "Message" events carry the whole message, the others nothing. */
export interface LinkCommands {
  /** Answers with the reply's `data`; fails with a text. */
  call(method: string, param?: unknown): Promise<any>
  isConnected(): Promise<boolean>
  connected(): Promise<boolean>
  /** At once when connected, else at the next "Open". */
  waitConnect(): Promise<void>
  connect(): void
  send(method: string, param?: unknown): void
  on(event: LinkEvent, handler: (message?: ServiceRpcPush<any>) => void): Unsubscribe
  once(event: LinkEvent, handler: (message?: ServiceRpcPush<any>) => void): Unsubscribe
}

const commands = {
  call: 'invoke',
  isConnected: 'invoke',
  connected: 'invoke',
  waitConnect: 'invoke',
  connect: 'call',
  send: 'call',
  on: 'listen',
  once: 'listen',
} as const

/** The classroom service. */
export const wsChannel: ChannelContract<LinkCommands> = { name: 'Ws', commands }

/** The storage driver. */
export const accWsChannel: ChannelContract<LinkCommands> = { name: 'acc-ws', commands }
