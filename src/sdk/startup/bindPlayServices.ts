import { v2SdkContainerModule } from '../host-interface/v2SdkContainerModule'
import type { SdkConfig } from '../kernel/config/SdkConfig'
import { orvuDepsContainer, resetContainer } from '../kernel/di/container'
import { EditMode, IConfigService } from '../kernel/ids/IConfigService'
import { bindKernelServices } from './bindKernelServices'
import { registerCoreComponents } from './registerCoreComponents'
import { registerSaveInfoParsers } from './registerSaveInfoParsers'

/** Makes everything known that playing needs. Each step builds on those before it. */
export function bindPlayServices(config: SdkConfig) {
  // A start that failed has left its services behind.
  if (orvuDepsContainer.isBound(IConfigService)) resetContainer()
  bindKernelServices({ ...config, editMode: config.editMode ?? EditMode.play })
  registerCoreComponents()
  orvuDepsContainer.load(v2SdkContainerModule)
  registerSaveInfoParsers()
}
