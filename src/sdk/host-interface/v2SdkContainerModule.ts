import { ContainerModule } from '../kernel/di/container'
import { IOrvuV2SDK, OrvuV2SdkAdapter, withPaths } from './OrvuV2SdkAdapter'
import { IEditElement, V2EditElementAdapter } from './V2EditElementAdapter'
import { IEditGroup, V2EditGroupAdapter } from './V2EditGroupAdapter'
import { IOrvuV2Editor, V2EditorAdapter } from './V2EditorAdapter'

/** The older interface. Each host that asks for it gets a root of its own, with members of its own. */
export const v2SdkContainerModule = new ContainerModule(({ bind }) => {
  bind(IOrvuV2SDK)
    .to(OrvuV2SdkAdapter)
    .onActivation((_context, root) => withPaths(root))
  bind(IOrvuV2Editor).to(V2EditorAdapter)
  bind(IEditElement).to(V2EditElementAdapter)
  bind(IEditGroup).to(V2EditGroupAdapter)
})
