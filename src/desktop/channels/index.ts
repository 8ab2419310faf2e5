export { ChannelRegistry, ipc, serveChannel } from './channelRegistry'
export type { BwMainChannel } from './BwMainChannel'
export type { Controller, Operation } from './Controller'
