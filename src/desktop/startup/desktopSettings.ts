import { createDecorator, type ServiceClass, type ServiceRegistry } from '@shared/registry'
import type { Settings } from '@shared/settings'

/** Stands for the settings among the services. In the desktop process every address and folder is filled in. */
const DesktopSettings = class DesktopSettings {} as unknown as ServiceClass<Settings>

/** Hands a service the settings of this run. */
export const injectSettings = createDecorator(DesktopSettings)

export function provideSettings(settings: Settings, registry: ServiceRegistry) {
  registry.provide(DesktopSettings, settings)
}
