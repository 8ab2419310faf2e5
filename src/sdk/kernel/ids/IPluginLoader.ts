import type { ServiceId } from '../di/container'

/** Element types that are built and published apart from the SDK. */
export interface IPluginLoader {
  /** Never rejects: a component that can't be loaded is logged. */
  loadRemoteComponent(name: string, baseUrl: string): Promise<void>
}
export const IPluginLoader: ServiceId<IPluginLoader> = Symbol.for('IPluginLoader')
