import type { ChannelContract } from '@shared/channels/channelContract'
import { createClient } from '../../channels'

/** The credential store of the system's signed-in user. Fails where there is none. */
export interface CredentialsCommands {
  get(name: string): Promise<string | null>
  set(name: string, secret: string): Promise<void>
}

const credentialsChannel: ChannelContract<CredentialsCommands> = {
  name: 'credentials',
  commands: { get: 'invoke', set: 'invoke' },
}

export const CredentialsClient = createClient(credentialsChannel)
