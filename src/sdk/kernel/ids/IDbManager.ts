import type { ServiceId } from '../di/container'

/** Named key-value stores that outlive the page. */
export interface IDbManager {
  /** Keeps nothing for an empty value, false or 0. Tells in the end whether the value is there. */
  set(store: string, key: string, value: unknown): Promise<boolean>
  get<T>(store: string, key: string): Promise<T | null | undefined>
  /** Tells in the end whether it is gone. */
  remove(store: string, key: string): Promise<boolean>
  destroy(): void
}
export const IDbManager: ServiceId<IDbManager> = Symbol('IDbManager')
