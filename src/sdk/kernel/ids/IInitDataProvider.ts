import type { Event } from '../base/Emitter'
import type { SaveRecord } from '../base/SaveRecord'
import type { DataProvider } from '../config/SdkConfig'
import type { ServiceId } from '../di/container'
import type { CoursewareDelta, StorageModel } from './IStorageService'

export enum InitDataUpdateType {
  INIT = 'init',
  /** A newer version came from the courseware service. */
  PULL = 'pull',
  RESET = 'reset',
}

export interface BuildOptions {
  /** `slideIdMap`: from stored slide id to model id. */
  beforeInitDataUpdated?(context: { slideIdMap: Map<string, string> }): void
}

/** Makes the stage, its slides and elements out of the opened courseware. */
export interface IInitDataProvider {
  readonly isInitDataReady: boolean
  onInitDataUpdated: Event<{ type: InitDataUpdateType }>
  build(dataProvider?: DataProvider, options?: BuildOptions): void
  buildWithSaveInfoData(dataProvider: DataProvider): Promise<void>
  reset(storageModel: StorageModel): void
  resetSlides(slides: SaveRecord[]): void
  updateByDelta(delta: CoursewareDelta): void
  getInitCurrSlideIndex(dataProvider?: DataProvider): number
  clear(): void
}
export const IInitDataProvider: ServiceId<IInitDataProvider> = Symbol.for('IInitDataProvider')
