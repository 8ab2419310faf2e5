import type { ServiceId } from '../di/container'

/** Named key-value stores that outlive the page. */
export interface IDbManager {
  /** Keeps nothing for an empty value, false or 0. */
  set(store: string, key: string, value: unknown): void
  get<T>(store: string, key: string): Promise<T | null | undefined>
  remove(store: string, key: string): void
  destroy(): void
}
export const IDbManager: ServiceId<IDbManager> = Symbol('IDbManager')
