import type { ChannelContract } from './channelContract'

export interface LogUploaderCommands {
  /** Waits for the cloud to ask for the logs; again does nothing. */
  listen(): void
  /** Collects the logs now, as if the cloud had asked. */
  upload(): Promise<void>
}

export const logUploaderChannel: ChannelContract<LogUploaderCommands> = {
  name: 'logUploader',
  commands: { listen: 'call', upload: 'invoke' },
}
