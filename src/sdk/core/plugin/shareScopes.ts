import type { ServiceId } from '../../kernel/di/container'

interface SharedModule {
  eager: true
  from: string
  get(): () => unknown
  loaded: 1
}

/** By module and version. */
type ShareScope = Record<string, Record<string, SharedModule>>

export interface OfferedModule {
  key: string
  version: string
  module: unknown
}

/** Reads the modules that remote components may use. Whoever knows the whole SDK binds it. */
export type PluginModules = () => Promise<readonly OfferedModule[]>
export const PluginModules: ServiceId<PluginModules> = Symbol('PluginModules')

/** What remote components share with the page, by the name of the scope. */
export const shareScopes: Record<string, ShareScope> = {}

/** Adds the modules to a scope. Versions that are there already stay. */
export function injectShareScope(modules: readonly OfferedModule[], scopeName = 'default') {
  const scope = (shareScopes[scopeName] ??= {})
  for (const { key, version, module } of modules)
    (scope[key] ??= {})[version] ??= { eager: true, from: '@orvu3/orvu', get: () => () => module, loaded: 1 }
}
