import { createDecorator, type ServiceClass, type ServiceRegistry } from '@shared/registry'
import type { Shell } from '@shell/types'

/** Stands for the desktop shell among the services. Start-up provides the running one. */
const DesktopShell = class DesktopShell {} as unknown as ServiceClass<Shell>

/** Hands a service the desktop shell. */
export const injectShell = createDecorator(DesktopShell)

export function provideShell(shell: Shell, registry: ServiceRegistry) {
  registry.provide(DesktopShell, shell)
}
