import type { SaveRecord } from '../base/SaveRecord'
import type { ServiceId } from '../di/container'

/** What models are made from, by model id. */
export interface IInitDataService {
  set(id: string, data: SaveRecord): void
  /** Forgets all but the stage's. */
  clear(): void
  get(id: string): SaveRecord | undefined
  onDataUpdate(id: string, callback: (data: SaveRecord) => void): void
  /** Waits for the data, but not for long. */
  getAsync(id: string): Promise<SaveRecord>
}
export const IInitDataService: ServiceId<IInitDataService> = Symbol('IInitDataService')
