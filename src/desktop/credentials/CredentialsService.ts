import type { Served } from '@shared/channels/channelContract'
import { type CredentialsCommands, credentialsChannel } from '@shared/channels/credentials'
import { serveChannel } from '../channels'
import { injectLogger, type LoggerService } from '../logging'

/** The part of the system's credential store that this app uses. */
export interface Keyring {
  get(name: string): Promise<string | null>
  set(name: string, secret: string): Promise<void>
  delete(name: string): Promise<unknown>
}

/** Keeps secrets in the system's credential store. Where there is none they last until the app ends, never in a file. */
@injectLogger
export class CredentialsService implements Served<CredentialsCommands> {
  private readonly kept = new Map<string, string>()

  constructor(
    private readonly logger: Pick<LoggerService, 'warn'>,
    private readonly keyring: Keyring = systemKeyring,
  ) {
    serveChannel(credentialsChannel, this)
  }

  async get(name: string): Promise<string | null> {
    const kept = this.kept.get(name)
    if (kept !== undefined) return kept
    try {
      return await this.keyring.get(name)
    } catch (error) {
      this.logger.warn('credentials', 'no credential store', error)
      return null
    }
  }

  /** An empty secret takes the place of the last one too, though stores take none. */
  async set(name: string, secret: string) {
    try {
      await (secret ? this.keyring.set(name, secret) : this.keyring.delete(name))
      this.kept.delete(name)
    } catch (error) {
      this.logger.warn('credentials', 'no credential store', error)
      this.kept.set(name, secret)
    }
  }
}

const entryOf = async (name: string) => {
  // Loaded late: the native module takes its time, and few starts need it.
  const { AsyncEntry } = await import('@napi-rs/keyring')
  return new AsyncEntry('dravo-ykr-teacher', name)
}

const systemKeyring: Keyring = {
  get: async (name) => (await entryOf(name)).getPassword(),
  set: async (name, secret) => (await entryOf(name)).setPassword(secret),
  delete: async (name) => (await entryOf(name)).deletePassword(),
}
