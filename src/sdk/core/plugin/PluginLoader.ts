/*
 * Fetches the entry script of a remote component, runs it in a sandbox and registers the
 * descriptor that comes out. loadRemoteComponent leads through the steps and remembers the result
 * by name; the entry and its chunks alike pass through fetchScript, which checks the address
 * before it requests anything. Failures on the way end in the log.
 */
import { inject, injectable, orvuDepsContainer } from '../../kernel/di/container'
import type { ComponentDescriptor } from '../../kernel/ids/ComponentDescriptor'
import { IComponentService } from '../../kernel/ids/IComponentService'
import { IConfigService } from '../../kernel/ids/IConfigService'
import { ILogService, LoggerName, type Logger } from '../../kernel/ids/ILogService'
import type { IPluginLoader } from '../../kernel/ids/IPluginLoader'
import { ISaveInfoService } from '../../kernel/ids/ISaveInfoService'
import { isWithin } from './isWithin'
import { ProxySandbox } from './ProxySandbox'
import { publicApi } from './publicApi'
import { chunkLoader, remoteScript } from './remoteEntry'
import { injectShareScope, PluginModules, shareScopes } from './shareScopes'

const SHARE_SCOPE = 'orvu3'

@injectable()
export class PluginLoader implements IPluginLoader {
  /**
   * Keyed by name alone, so a later load of the same name gets the first descriptor, whatever base
   * URL it passes.
   */
  private remoteComponentPool = new Map<string, ComponentDescriptor>()
  private logger: Logger

  constructor(
    @inject(ISaveInfoService) private saveInfoService: ISaveInfoService,
    @inject(IComponentService) private componentService: IComponentService,
    @inject(PluginModules) private pluginModules: PluginModules,
    @inject(ILogService) logService: ILogService,
  ) {
    this.logger = logService.getLogger(LoggerName.PLUGIN_LOADER)
  }

  /**
   * The promise resolves after a failure too; a caller learns from the component service whether
   * the type is there.
   */
  async loadRemoteComponent(name: string, baseUrl: string) {
    try {
      if (this.remoteComponentPool.has(name))
        this.logger.info(`component(${name}) has been loaded before, use cache instead.`)
      else {
        const descriptor = await this.fetchRemoteComponent(name, baseUrl)
        this.registerRemoteComponent(descriptor)
        // Comes last, so a fetch or script that failed isn't remembered and the next call tries
        // again.
        this.remoteComponentPool.set(name, descriptor)
      }
      this.logger.info(`component(${name}) loaded successfully.`)
    } catch (error) {
      this.logger.error(`component(${name}) loaded error.`, error)
    }
  }

  registerRemoteComponent(descriptor: ComponentDescriptor) {
    const { type, saveInfoParser = [] } = descriptor
    try {
      this.componentService.setComponent(type, descriptor)
      for (const parser of saveInfoParser) this.saveInfoService.register(parser, type)
    } catch (error) {
      this.logger.error(`register remote component(${type}) fail. error message: ${error}`)
    }
  }

  async fetchRemoteComponent(name: string, baseUrl: string): Promise<ComponentDescriptor> {
    // A base with and without a slash at its end gives the same addresses.
    const base = baseUrl.replace(/\/+$/, '')
    // The shared modules are awaited here because the script's call to __injectShareScope uses
    // them directly.
    const [entry, modules] = await Promise.all([this.fetchScript(`${base}/remoteEntry.js`), this.pluginModules()])
    const sandbox = new ProxySandbox('test', {
      orvu_remote_cmp_path: `${base}/`,
      orvu3: this.createAPI(),
      __share_scopes: SHARE_SCOPE,
      __shareScopes: shareScopes,
      __injectShareScope: (scopeName: string) => injectShareScope(modules, scopeName),
      __loadChunk: chunkLoader((url) => this.fetchScript(url)),
    })
    const factory = (await sandbox.run(remoteScript(entry, name))) as () => { default: ComponentDescriptor }
    return factory().default
  }

  createAPI(): object {
    return publicApi.create()
  }

  /** This code runs with all that the page may do, so it comes from one place only. */
  private async fetchScript(url: string): Promise<string> {
    const allowedBase = orvuDepsContainer.get(IConfigService).config.options?.remoteComponentUrl
    // Without a configured base nothing may be fetched at all.
    if (!allowedBase || !isWithin(url, allowedBase))
      throw new Error(`${url} lies outside of the location for remote components: ${allowedBase ?? 'none is set'}.`)
    const response = await fetch(url)
    // fetch also resolves for a 404, whose body would otherwise be run as script.
    if (!response.ok) throw new Error(`${url} could not be fetched: status ${response.status}.`)
    return response.text()
  }
}
