import type { ServiceId } from '../di/container'

export const integrationKeys = ['webHyperlink', 'other'] as const
export type IntegrationKey = (typeof integrationKeys)[number]
// oxlint-disable-next-line typescript/no-explicit-any
export type IntegrationHook = (...args: any[]) => Promise<unknown>

/** What the host does in the SDK's place, such as opening web pages. */
export interface IIntegrationService {
  register(hooks?: Partial<Record<IntegrationKey, IntegrationHook>>): void
  unregister(key: IntegrationKey): void
  get(key: IntegrationKey): IntegrationHook | undefined
}
export const IIntegrationService: ServiceId<IIntegrationService> = Symbol('IIntegrationService')
