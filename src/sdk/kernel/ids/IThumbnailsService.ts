import type { Event } from '../base/Emitter'
import type { ServiceId } from '../di/container'
import type { RasterizeOptions, ThumbnailOutput } from './IScreenshotService'

/** Thumbnails are stored by the size of a slide. */
export const THUMBNAIL_RESOLUTION = '1280_720'

export enum ThumbnailsEvent {
  CHANGE = 'THUMBNAILS_CHANGE',
  BATCH_UPDATE = 'THUMBNAILS_BATCH_UPDATE',
  THUMBNAILS_FETCHED = 'THUMBNAILS_FETCHED',
}

export interface ThumbnailRecord {
  /** The version of the slide that the pictures show. */
  actionId?: string
  html?: string
  blob?: Blob
  base64?: string
  /** Where the courseware service keeps a picture. */
  url?: string
}

export interface ThumbnailChange extends ThumbnailRecord {
  /** The slide's model id. */
  elementId: string
  changeFromInit?: boolean
}

export interface ThumbnailConfig {
  autoUpdate?: boolean
  fetchCoursewareThumbnail?: boolean
  disableThumbnailRenderHTML?: boolean
  updateInterval?: number
}

/** A picture as the courseware service lists it. */
export interface FetchedThumbnail {
  pageIndex: number
  slideHash: string
  downloadUrl: string
  [field: string]: unknown
}

export type ThumbnailCallback = (thumbnail: { slideId: string; html?: string; url?: string }) => void

export interface ThumbnailOptions extends RasterizeOptions {
  isImmediately?: boolean
  generateFromInit?: boolean
  skipTriggerEvent?: boolean
}

/** A small picture of every slide, drawn while the page is idle. */
export interface IThumbnailsService {
  getThumbnailConfig(): ThumbnailConfig
  mergeThumbnailConfig(change: ThumbnailConfig): ThumbnailConfig
  enableThumbnailUpdate(): void
  disableThumbnailUpdate(): void
  clear(): void
  initThumbnails(options: {
    slideIds: string[]
    firstPageSize?: number
    type?: `${ThumbnailOutput}`
    callback?: ThumbnailCallback
    onlyLoadFirstScreen?: boolean
  }): Promise<void>
  /** One result for each slide. */
  getThumbnails(slideIds: string[], type: `${ThumbnailOutput}`, options?: ThumbnailOptions): Promise<unknown>[]
  addThumbnailTask(task: { actionId: string; eleId: string; type?: `${ThumbnailOutput}` }): void
  clearThumbnailTask(): void
  getThumbnailsCacheByIds(slideIds: string[]): (ThumbnailRecord | undefined)[]
  isCacheEmpty(): boolean
  /** By stored slide id. */
  getThumbnailsCache(): Map<string, ThumbnailRecord>
  applyThumbnailsCache(cache: Map<string, ThumbnailRecord>): void
  getThumbnailsHTML(slideIds: string[]): Promise<string>[]
  getThumbnailsBase64(slideIds: string[], options?: RasterizeOptions): Promise<unknown>[]
  getThumbnailBlobs(slideIds: string[], options?: RasterizeOptions): Promise<Blob[]>
  fetchThumbnails(query: { resolution: string }): Promise<FetchedThumbnail[]>
  /** Keeps a slide's picture at the courseware service. */
  uploadThumbnails(
    blob: Blob,
    slide: { hash?: string },
    options?: { forceUpload?: boolean; extension?: string },
  ): Promise<void>
  getFetchedThumbnails(): FetchedThumbnail[]
  handleLocalChanged(): Promise<void>
  onChange: Event<ThumbnailChange>
  onThumbnailsBatchUpdate: Event<ThumbnailChange[]>
  onThumbnailFetched: Event<void>
}
export const IThumbnailsService: ServiceId<IThumbnailsService> = Symbol.for('IThumbnailsService')
