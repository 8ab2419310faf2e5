import type { ChannelContract } from './channelContract'

/** Secrets of the signed-in user of this machine, kept by the system. */
export interface CredentialsCommands {
  get(name: string): Promise<string | null>
  set(name: string, secret: string): Promise<void>
}

export const credentialsChannel: ChannelContract<CredentialsCommands> = {
  name: 'credentials',
  commands: { get: 'invoke', set: 'invoke' },
}
