import { PluginModules } from '../core/plugin/shareScopes'
import { ConfigService } from '../kernel/config/ConfigService'
import type { SdkConfig } from '../kernel/config/SdkConfig'
import { orvuDepsContainer } from '../kernel/di/container'
import { IConfigService } from '../kernel/ids/IConfigService'
import { StageToolPresets } from '../kernel/ids/IStageToolService'
import { kernelBindings } from './kernelBindings'
import { stageToolPresets } from './stageToolPresets'

/** Makes the SDK's services known. Each comes into being when somebody first asks for it. */
export function bindKernelServices(config: SdkConfig) {
  for (const [id, service] of kernelBindings) {
    if (id === IConfigService)
      orvuDepsContainer
        .bind(IConfigService)
        .toDynamicValue(() => new ConfigService(config))
        .inSingletonScope()
    else orvuDepsContainer.bind<unknown>(id).to(service).inSingletonScope()
  }
  orvuDepsContainer.bind(StageToolPresets).toConstantValue(stageToolPresets)
  orvuDepsContainer
    .bind(PluginModules)
    .toConstantValue(async () => (await import('./pluginShareScope')).pluginShareScope)
}
