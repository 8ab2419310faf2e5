import { ContainerModule } from '../kernel/di/container'
import { IOrvuV2SDK, OrvuV2SdkAdapter, withPaths } from './OrvuV2SdkAdapter'

/** The older interface. Each host that asks for it gets a root of its own. */
export const v2SdkContainerModule = new ContainerModule(({ bind }) => {
  bind(IOrvuV2SDK)
    .to(OrvuV2SdkAdapter)
    .onActivation((_context, root) => withPaths(root))
})
