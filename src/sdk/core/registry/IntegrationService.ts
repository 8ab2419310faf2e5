/*
 * Keeps one replaceable hook per integration key, with opening a web page as the initial one for
 * hyperlinks.
 */
import { injectable } from '../../kernel/di/container'
import {
  integrationKeys,
  type IIntegrationService,
  type IntegrationHook,
  type IntegrationKey,
} from '../../kernel/ids/IIntegrationService'
import { openWebPage } from '../../kernel/utils/openWebPage'

@injectable()
export class IntegrationService implements IIntegrationService {
  private hooks: Partial<Record<IntegrationKey, IntegrationHook>> = {
    webHyperlink: async (address: string) => openWebPage(address),
  }

  register(hooks?: Partial<Record<IntegrationKey, IntegrationHook>>) {
    // A key that is present with the value undefined still overwrites, which removes the hook; an
    // absent key leaves it alone.
    for (const key of integrationKeys) if (hooks && key in hooks) this.hooks[key] = hooks[key]
  }

  unregister(key: IntegrationKey) {
    // An empty function takes the place, so `get` still returns something callable.
    if (key in this.hooks) this.hooks[key] = async () => {}
  }

  get(key: IntegrationKey) {
    return this.hooks[key]
  }
}
