/*
 * Keeps component descriptors in one pool under their type and answers which of them stands for a
 * given type. The asynchronous lookup falls back to the default component, while the synchronous
 * one hands out just what is registered, so its callers choose their own fallback. The texts are
 * set up in the constructor, before a descriptor can bring its own.
 */
import { inject, injectable, orvuDepsContainer } from '../../kernel/di/container'
import type { ComponentDescriptor } from '../../kernel/ids/ComponentDescriptor'
import { DEFAULT_COMPONENT, type IComponentService } from '../../kernel/ids/IComponentService'
import { IConfigService } from '../../kernel/ids/IConfigService'
import { II18ner } from '../../kernel/ids/II18ner'
import { ILogService } from '../../kernel/ids/ILogService'

@injectable()
export class ComponentService implements IComponentService {
  private cmpPool = new Map<string, ComponentDescriptor>()
  private logger = orvuDepsContainer.get(ILogService)

  constructor(
    @inject(IConfigService) configService: IConfigService,
    @inject(II18ner) private i18ner: II18ner,
  ) {
    // Components bring texts along, so the first of them finds the texts ready.
    i18ner.init({ lng: configService.config.options?.initialization?.language })
  }

  /**
   * Rejects only when the default component is missing as well; otherwise an unknown type gets the
   * default descriptor.
   */
  async getComponent(type: string) {
    const descriptor = this.getComponentSync(type) ?? this.getDefaultComponent()
    if (!descriptor) throw new Error(`Neither the component "${type}" nor the default one is registered.`)
    return descriptor
  }

  isCompExist(type: string) {
    return this.cmpPool.has(type)
  }

  getComponentSync(type: string) {
    return this.cmpPool.get(type)
  }

  getDefaultComponent() {
    return this.cmpPool.get(DEFAULT_COMPONENT)
  }

  getAllComponentsSync() {
    return [...this.cmpPool.values()]
  }

  getAllComponentName() {
    return this.getAllComponentsSync()
      .map(({ type }) => type)
      .filter(Boolean)
  }

  setComponent(type: string, descriptor: ComponentDescriptor) {
    // Texts go in before the descriptor can be found, so whoever finds it can already translate.
    if (descriptor.locale) this.i18ner.addResources(descriptor.locale)
    this.cmpPool.set(type, descriptor)
  }

  /**
   * An unknown type, one without an API class and one whose constructor throws give an empty
   * object alike; the last is also logged.
   */
  use(type: string): object {
    try {
      const ExtApi = this.getComponentSync(type)?.extApiCreator
      return ExtApi ? new ExtApi(type) : {}
    } catch (error) {
      this.logger.error('use component error:', error)
      return {}
    }
  }
}
