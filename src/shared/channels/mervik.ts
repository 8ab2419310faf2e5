import type { ChannelContract } from './channelContract'

/** Analytics. */
export interface MervikCommands {
  push(eventCode: string, properties?: object, sendNow?: boolean): void
  /** Sent with every later report, beside those set before. */
  setCommonProps(properties: object): void
  setAppId(appId: string): void
}

export const mervikChannel: ChannelContract<MervikCommands> = {
  name: 'mervik',
  commands: { push: 'call', setCommonProps: 'call', setAppId: 'call' },
}
