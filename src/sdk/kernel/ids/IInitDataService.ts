import type { SaveRecord } from '../base/SaveRecord'
import type { ServiceId } from '../di/container'

/** What models are made from, by model id. */
export interface IInitDataService {
  set(id: string, data: SaveRecord): void
  /** `data` stands in until `read` has the real one set. That may bring nothing, and never fails. */
  setStandIn(id: string, data: SaveRecord, read: () => Promise<void>): void
  isStandIn(id: string): boolean
  /** For somebody who looks at it. Settles when the real data is there, or can't be had now. */
  readStandIn(id: string): Promise<void>
  /** Settles when the real data is there, without hurrying it. */
  whenReal(id: string): Promise<void>
  /** Forgets all but the stage's. */
  clear(): void
  get(id: string): SaveRecord | undefined
  onDataUpdate(id: string, callback: (data: SaveRecord) => void): void
  /** Waits for the data, but not for long. */
  getAsync(id: string): Promise<SaveRecord>
}
export const IInitDataService: ServiceId<IInitDataService> = Symbol('IInitDataService')
