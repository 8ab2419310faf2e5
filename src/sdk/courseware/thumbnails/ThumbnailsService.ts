/*
 * Keeps a cache of slide pictures in step with the courseware and tells listeners when one
 * changes. A first pass takes over stored pictures whose slide hash still fits and draws the rest;
 * later edits and pulls queue new drawings in the ScheduleManager. Both go through generateTask,
 * which draws, puts the picture into the cache and then fires the change event. A picture is tied
 * to the actionId of its slide, and a differing one marks it as outdated. Stored pictures must be
 * fetched before initThumbnails, since that reads what fetchThumbnails has left.
 */
import { debounce, merge } from 'lodash-es'
import { Disposable } from '../../kernel/base/Disposable'
import { Emitter } from '../../kernel/base/Emitter'
import { inject, injectable } from '../../kernel/di/container'
import { IConfigService } from '../../kernel/ids/IConfigService'
import { ICoursewareService, type SyncResult } from '../../kernel/ids/ICoursewareService'
import { IHistoryService } from '../../kernel/ids/IHistoryService'
import { IInitDataProvider, InitDataUpdateType } from '../../kernel/ids/IInitDataProvider'
import { IInitDataService } from '../../kernel/ids/IInitDataService'
import { ILogService } from '../../kernel/ids/ILogService'
import { IScreenshotService, type RasterizeOptions, type ThumbnailOutput } from '../../kernel/ids/IScreenshotService'
import { IStageService } from '../../kernel/ids/IStageService'
import { IStorageService } from '../../kernel/ids/IStorageService'
import {
  THUMBNAIL_RESOLUTION,
  type IThumbnailsService,
  type ThumbnailCallback,
  type ThumbnailChange,
  type ThumbnailConfig,
  type ThumbnailOptions,
  type ThumbnailRecord,
} from '../../kernel/ids/IThumbnailsService'
import { CostIndicator, perfIndicator } from '../../kernel/monitor/perfIndicator'
import { os } from '../../kernel/utils/os'
import { dataUrlToBlob } from './dataUrls'
import { nextIdleMoment } from './nextIdleMoment'
import { renderSlideHtml, renderSlideInto } from './renderSlideHtml'
import { AT_ONCE, ScheduleManager } from './ScheduleManager'
import { StoredThumbnails } from './StoredThumbnails'
import { ThumbnailCache } from './ThumbnailCache'

type Output = `${ThumbnailOutput}`

const thumbnailDefaults: ThumbnailConfig = {
  autoUpdate: true,
  fetchCoursewareThumbnail: true,
  disableThumbnailRenderHTML: false,
}

/** Idle milliseconds that must be left for making a picture. */
const thumbnailIdleBudget: Record<Output, number> = { base64: 25, blob: 5, html: 5 }

const EDIT_PAUSE_MS = 10
/** Somebody looks at the list of slides. */
const LONGEST_WAIT_MS = 500

/**
 * One walk over a list of slides. Without a type the pass draws 'html', and the callback is told
 * of each slide as it is done.
 */
interface Pass {
  slideIds: string[]
  type?: Output
  callback?: ThumbnailCallback
}

/** One small picture of every slide: stored ones as they are, the others drawn while the page has nothing to do. */
@injectable()
export class ThumbnailsService extends Disposable implements IThumbnailsService {
  private _thumbnailConfig: ThumbnailConfig
  private cache = new ThumbnailCache()
  private schedule = new ScheduleManager()
  private stored: StoredThumbnails
  /** False while the user draws, so that no stroke has to wait. */
  private canThumbnailUpdate = true
  /** Since the last pause. */
  private editedSlides = new Set<string>()

  private change = new Emitter<ThumbnailChange>()
  private batchUpdate = new Emitter<ThumbnailChange[]>()
  private fetched = new Emitter<void>()
  onChange = this.change.event
  onThumbnailsBatchUpdate = this.batchUpdate.event
  onThumbnailFetched = this.fetched.event

  constructor(
    @inject(IConfigService) private configService: IConfigService,
    @inject(IHistoryService) private historyService: IHistoryService,
    @inject(IStageService) private stageService: IStageService,
    @inject(IInitDataProvider) initDataProvider: IInitDataProvider,
    @inject(ICoursewareService) coursewareService: ICoursewareService,
    @inject(IStorageService) private storageService: IStorageService,
    @inject(ILogService) private logService: ILogService,
    @inject(IScreenshotService) private screenshotService: IScreenshotService,
    @inject(IInitDataService) private initDataService: IInitDataService,
  ) {
    super()
    this.stored = new StoredThumbnails(configService)
    this._register(coursewareService.onSyncEnd((result) => void this.handleSyncEnd(result)))
    // The workbench settings win over the defaults key by key, and a key set to undefined there
    // also replaces its default.
    this._thumbnailConfig = { ...thumbnailDefaults, ...configService.getUserInterface().workbench?.thumbnail }
    const { updateInterval } = this._thumbnailConfig
    // An interval of 0 is finite and is kept; undefined or Infinity gives 10 ms. It is read once,
    // so a later change of the settings doesn't move the pause.
    const pauseMs = Number.isFinite(updateInterval) ? updateInterval : EDIT_PAUSE_MS
    const handleEdits = debounce(() => this.handleEdits(), pauseMs)
    this._register(
      historyService.onSlideActionChange((changes) => {
        // Ids are gathered outside the debounced function, which runs once for a burst of notices.
        // If slide a changes and slide b follows 5 ms later, the single run finds both.
        for (const slideId of Object.keys(changes)) this.editedSlides.add(slideId)
        handleEdits()
      }),
    )
    this._register(initDataProvider.onInitDataUpdated(({ type }) => this.handleInitDataUpdated(type)))
  }

  getThumbnailConfig() {
    return this._thumbnailConfig
  }

  mergeThumbnailConfig(change: ThumbnailConfig) {
    // Lodash's merge changes its first argument, so this returns the live settings and not a copy.
    // Keys that are undefined in the change leave the old values.
    return merge(this._thumbnailConfig, change)
  }

  enableThumbnailUpdate() {
    this.canThumbnailUpdate = true
  }

  disableThumbnailUpdate() {
    this.canThumbnailUpdate = false
  }

  clear() {
    // The cache and the waiting tasks stay; only the stored pictures are forgotten.
    this.stored.clear()
  }

  // --- Making pictures ---

  async initThumbnails({
    onlyLoadFirstScreen,
    firstPageSize = 0,
    ...pass
  }: Pass & { firstPageSize?: number; onlyLoadFirstScreen?: boolean }) {
    // Has to come first: the pass skips slides whose cache record has an address, so stored
    // pictures taken over later would be drawn for nothing.
    this.takeOverStoredThumbnails(pass.slideIds)
    const isMeasured = this.configService.isEditMode()
    const cancelTiming = isMeasured ? perfIndicator.timeStart(CostIndicator.thumbnailLoaded) : undefined

    const firstCount = await this.addFirstScreenTasks({ ...pass, firstPageSize })
    // The timing of the whole load is cancelled and not ended, because the other slides haven't
    // been handled.
    if (onlyLoadFirstScreen) {
      cancelTiming?.()
      return
    }
    const total = pass.slideIds.length
    // With 20 slides and a first page of 8, the first step gives 8 and the idle step handles
    // slides 8 to 19 and gives 20. A first page as large as the list leaves nothing for the second
    // step.
    const count = firstCount < total ? await this.addIdleTasks(pass, firstCount) : firstCount
    if (count === total) {
      if (isMeasured) perfIndicator.timeEnd(CostIndicator.thumbnailLoaded)
      return
    }
    this.logService.error('部分缩略图渲染失败')
    cancelTiming?.()
  }

  /** Pictures of slides that nobody has edited since they were taken. */
  private takeOverStoredThumbnails(slideIds: string[]) {
    const changes = slideIds.flatMap((slideId): ThumbnailChange[] => {
      const index = this.stageService.indexOfSlide(slideId)
      const url = this.stored.findUrl(index, this.storageService.getSlideHash(index)?.hash)
      // The slide's own id serves as actionId, the same value that versionOf gives for a slide
      // without recorded steps. The picture therefore counts as current until the first edit gives
      // the slide another version.
      return url ? [{ actionId: slideId, url, elementId: slideId, changeFromInit: true }] : []
    })
    // The cache is filled before the event is fired, so listeners that look there find the
    // pictures.
    for (const { actionId, url, elementId } of changes) this.cache.update(elementId, { actionId, url })
    if (changes.length > 0) this.batchUpdate.fire(changes)
  }

  /** Gives the number of slides that are done. */
  async addFirstScreenTasks({ firstPageSize, ...pass }: Pass & { firstPageSize: number }): Promise<number> {
    const isMeasured = this.configService.isEditMode()
    if (isMeasured) perfIndicator.timeStart(CostIndicator.thumbnailFirstScreen)
    const slideIds = pass.slideIds.slice(0, firstPageSize)
    // Each slide waits for its own idle moment, at most 500 ms by the limit given, and the call
    // returns when the last one is done.
    await Promise.all(
      slideIds.map(async (slideId) => {
        await nextIdleMoment({ longestWaitMs: LONGEST_WAIT_MS })
        await this.complete(slideId, pass)
      }),
    )
    if (isMeasured) perfIndicator.timeEnd(CostIndicator.thumbnailFirstScreen, { firstScreenSize: firstPageSize })
    return slideIds.length
  }

  async addIdleTasks(pass: Pass, start: number): Promise<number> {
    const slideIds = pass.slideIds.slice(start)
    await Promise.all(
      slideIds.map(async (slideId) => {
        // On Linux idle periods are often too short to draw in.
        const period = os.isLinux ? { leastMs: thumbnailIdleBudget.html, skips: 5 } : {}
        await nextIdleMoment({ ...period, longestWaitMs: LONGEST_WAIT_MS })
        await this.complete(slideId, pass)
      }),
    )
    return start + slideIds.length
  }

  /** A slide that can't be drawn counts as done: the others must not wait for it. */
  private async complete(slideId: string, { type = 'html', callback }: Pass) {
    // An address or HTML is enough, whatever type the pass asks for. A slide known only as a blob
    // or base64 is drawn.
    const { url, html } = this.cache.get(slideId) ?? {}
    if (!url && !html) {
      // The pass has waited for an idle moment already.
      const [picture] = this.getThumbnails([slideId], type, { generateFromInit: true, isImmediately: true })
      await picture.catch((error: unknown) => this.logService.warn(`Slide ${slideId} has no thumbnail.`, error))
    }
    // After a failed drawing the cache may have no record; the callback then gets the slide's id
    // alone. An error thrown by the callback isn't caught here and rejects the whole pass.
    callback?.({ slideId, ...this.cache.get(slideId) })
  }

  /**
   * Gives one promise for each id, in the same order, so callers can handle failures slide by
   * slide. A promise resolves with undefined when its waiting task is dropped.
   */
  getThumbnails(slideIds: string[], type: Output, options: ThumbnailOptions = {}): Promise<unknown>[] {
    return slideIds.map(async (slideId) => {
      // Nothing else waits in line behind a slide that is still being read.
      if (this.initDataService.isStandIn(slideId)) await this.initDataService.whenReal(slideId)
      // Read after the wait above, so that the picture is filed under the version the slide has
      // once it is real.
      const actionId = this.versionOf(slideId)
      const timeRemaining = options.isImmediately ? AT_ONCE : thumbnailIdleBudget[type]
      const task = this.generateTask(slideId, actionId, type, options)
      return this.schedule.addTask(task, generateTaskId(slideId, type), { timeRemaining })
    })
  }

  addThumbnailTask({ actionId, eleId, type = 'html' }: { actionId: string; eleId: string; type?: Output }) {
    // A request that comes while updates are off is dropped, not kept for later. Pictures asked
    // for through getThumbnails aren't held back by this.
    if (!this.canThumbnailUpdate) return
    const task = this.generateTask(eleId, actionId, type)
    // A waiting task of the same slide and type is replaced by this newer one and keeps its place,
    // so many quick edits lead to one drawing of the latest version.
    this.schedule
      .addTask(task, generateTaskId(eleId, type), { timeRemaining: thumbnailIdleBudget[type] })
      .catch((error: unknown) => this.logService.warn(`The thumbnail of slide ${eleId} stays as it was.`, error))
  }

  clearThumbnailTask() {
    // Waiting tasks resolve with undefined. One that has started, or that was asked for at once,
    // runs to its end.
    this.schedule.clearTask()
  }

  private generateTask(slideId: string, actionId: string, output: Output, options: ThumbnailOptions = {}) {
    return async () => {
      // The cache is read when the task's turn comes and not when it was queued, as another task
      // may have made the picture meanwhile.
      const known = this.cache.get(slideId)
      // Immediate requests and those with a falsy actionId pass over this shortcut and are drawn
      // again.
      if (!options.isImmediately && actionId && known?.actionId === actionId && known[output]) return known[output]

      const keep = (picture: unknown) => {
        const record = { actionId, [output]: picture }
        // A new actionId makes the cache drop the slide's pictures of other types; with the same
        // actionId they stay beside this one.
        this.cache.update(slideId, record)
        if (!options.skipTriggerEvent)
          this.change.fire({ ...record, elementId: slideId, changeFromInit: options.generateFromInit ?? false })
      }
      const picture = await this.makePicture(slideId, output, options, (late) => {
        // The slide may have been edited since.
        if (this.cache.get(slideId)?.actionId === actionId) keep(late)
      })
      keep(picture)
      return picture
    }
  }

  private async makePicture(
    slideId: string,
    output: Output,
    options: RasterizeOptions,
    onLate: (html: string) => void,
  ) {
    // The list is empty when the drawing gave nothing, so the result is undefined.
    if (output === 'blob') return (await this.getThumbnailBlobs([slideId], options))[0]
    if (output === 'base64') return this.getThumbnailsBase64([slideId], options)[0]
    return renderSlideHtml(slideId, this.isRenderingDisabled, onLate)
  }

  getThumbnailsHTML(slideIds: string[]): Promise<string>[] {
    return slideIds.map((slideId) => renderSlideHtml(slideId, this.isRenderingDisabled))
  }

  getThumbnailsBase64(slideIds: string[], options?: RasterizeOptions): Promise<unknown>[] {
    return slideIds.map((slideId) => this.screenshot(slideId, 'base64', options))
  }

  /**
   * The result can be shorter than the list of ids: if the second of three slides gives no blob,
   * the third one's picture is at index 1. Don't pair the two by index.
   */
  async getThumbnailBlobs(slideIds: string[], options?: RasterizeOptions): Promise<Blob[]> {
    const blobs: Blob[] = []
    // Drawn one after the other, unlike the base64 pictures, which are all started at once.
    for (const slideId of slideIds) {
      const html = await renderSlideHtml(slideId, this.isRenderingDisabled)
      const blob = await this.screenshotService.getBlobByRasterizeHTML(html, options)
      if (blob) blobs.push(blob)
    }
    return blobs
  }

  /** Draws the slide into the page, behind everything, and takes a picture of it there. */
  async screenshot(slideId: string, output: Output, options?: RasterizeOptions) {
    const wrapper = document.createElement('div')
    wrapper.id = 'screenshot-wrapper'
    wrapper.style.cssText = 'position:absolute;z-index:-1;overflow:hidden'
    document.body.prepend(wrapper)
    try {
      // With rendering disabled the wrapper stays empty, and getScreenshotOfNode rejects because
      // it finds no element.
      const drawn = this.isRenderingDisabled ? undefined : await renderSlideInto(wrapper, slideId)
      // Awaited so that the wrapper is removed only after the picture is taken. The slide is
      // unmounted through the clean-up callback, also when taking the picture fails.
      return await this.screenshotService.getScreenshotOfNode(wrapper, output, options, () => drawn?.unmount())
    } finally {
      wrapper.remove()
    }
  }

  private get isRenderingDisabled(): boolean {
    // Read anew for every picture, so switching either setting takes effect from the next one on.
    const { disableThumbnailRenderHTML } = this.configService.getDebugConfig()
    return Boolean(disableThumbnailRenderHTML || this._thumbnailConfig.disableThumbnailRenderHTML)
  }

  // --- What is known already ---

  getThumbnailsCacheByIds(slideIds: string[]) {
    // Slides without a record give undefined, which keeps the results in line with the ids.
    return slideIds.map((slideId) => this.cache.get(slideId))
  }

  isCacheEmpty() {
    return this.cache.isEmpty()
  }

  getThumbnailsCache(): Map<string, ThumbnailRecord> {
    try {
      // The keys change from the slides' model ids to their save info ids, and
      // applyThumbnailsCache turns them back. One failing lookup empties the whole result.
      return new Map(
        this.stageService.getSlideIds().flatMap((slideId) => {
          const record = this.cache.get(slideId)
          return record ? [[this.stageService.getSlideSaveInfoIdById(slideId), record] as const] : []
        }),
      )
    } catch {
      // Without it the slides are drawn anew.
      return new Map()
    }
  }

  applyThumbnailsCache(cache: Map<string, ThumbnailRecord>) {
    for (const [saveInfoId, record] of cache) {
      // The try is inside the loop, so a record whose slide can't be found is skipped and the
      // others are still taken over.
      try {
        const slideId = this.stageService.getSlideIdBySaveInfoId(saveInfoId)
        if (slideId) this.cache.update(slideId, record)
      } catch {
        // As above.
      }
    }
  }

  // --- Following the courseware ---

  private handleEdits() {
    // Copied and cleared before the check of autoUpdate, so edits made while it is off are
    // forgotten and don't pile up.
    const edited = [...this.editedSlides]
    this.editedSlides.clear()
    if (!this._thumbnailConfig.autoUpdate) return
    for (const id of edited) {
      // For 'stage' only slides without a record are drawn. For a slide the versions decide: when
      // an undo leads back to the cached version, nothing is drawn.
      const outdated =
        id === 'stage'
          ? this.stageService.getSlideIds().filter((slideId) => !this.cache.get(slideId))
          : [id].filter((slideId) => this.cache.get(slideId)?.actionId !== this.versionOf(slideId))
      for (const eleId of outdated) this.addThumbnailTask({ actionId: this.versionOf(eleId), eleId })
    }
  }

  /** The last step that still holds. The notice of an undone step names the one that doesn't any more. */
  private versionOf(slideId: string): string {
    // A slide without a recorded step takes its own id as its version, which matches the pictures
    // taken over from the service.
    return this.historyService.getActionInfo(slideId)[slideId] ?? slideId
  }

  private handleInitDataUpdated(type: InitDataUpdateType) {
    // After a pull each slide is queued with a falsy actionId, so the cached version can't stop
    // the drawing. A reset only forgets the pictures and queues nothing.
    if (type === InitDataUpdateType.PULL)
      for (const eleId of this.stageService.getSlideIds()) this.addThumbnailTask({ actionId: '', eleId })
    if (type === InitDataUpdateType.RESET) {
      this.stored.forgetFetched()
      this.cache.clear()
    }
  }

  private async handleSyncEnd({ isSuccess, isLocalChanged, isRemoteChanged }: SyncResult) {
    if (!isSuccess || !this.configService.isEditMode()) return
    try {
      // A local change goes first: when both sides changed, the picture may be uploaded and the
      // list isn't fetched.
      if (isLocalChanged) await this.handleLocalChanged()
      else if (isRemoteChanged) await this.fetchThumbnails({ resolution: THUMBNAIL_RESOLUTION })
    } catch (error) {
      this.logService.warn('The picture of the courseware stays as it was.', error)
    }
  }

  // --- Pictures at the courseware service ---

  async fetchThumbnails(query: { resolution: string }) {
    const isWanted = this._thumbnailConfig.fetchCoursewareThumbnail
    const thumbnails = isWanted ? await this.stored.fetch(query) : []
    // Fired also when fetching is switched off or gave nothing, so that whoever waits for the end
    // of the fetch can go on.
    this.fetched.fire()
    return thumbnails
  }

  getFetchedThumbnails() {
    // A copy of the list, so callers can sort or cut it freely; the entries themselves are shared.
    return [...this.stored.fetchedThumbnails]
  }

  /** The first slide's picture stands for the courseware in lists of files. */
  async handleLocalChanged() {
    // Read before drawing starts. If the first slide is edited meanwhile, its new hash differs
    // from the uploaded one and the next check finds the picture outdated.
    const slideHash = this.storageService.getSlideHash(0)?.hash
    // Nothing is drawn when the service has this very state, when another slide is open, or on
    // mobile devices.
    if (this.stored.isHomePageCurrent(slideHash) || this.stageService.getCurrSlideIndex() !== 0 || os.isMobile) return

    const [slideId] = this.stageService.getSlideIds()
    const html = await this.getThumbnailsHTML([slideId])[0]
    const request = { htmlStringList: [html], imageType: 'jpeg', quality: 0.5 }
    const captures = await this.screenshotService.getHtmlScreenshot(request)
    // Undefined means that the host can't capture, and the page draws the slide itself. A host
    // that answers without an image leads to no upload, since undefined isn't a Blob.
    const blob = captures ? pictureOf(captures[0]?.image) : await this.screenshot(slideId, 'blob')
    if (blob instanceof Blob)
      await this.uploadThumbnails(blob, { hash: slideHash }, { forceUpload: true, extension: 'jpeg' })
  }

  async uploadThumbnails(
    blob: Blob,
    slide: { hash?: string },
    { forceUpload = false, extension = 'png' }: { forceUpload?: boolean; extension?: string } = {},
  ) {
    // Hashing and sending wait for an idle moment, here without a limit given for the wait.
    await nextIdleMoment()
    await this.stored.upload(blob, slide.hash, { forceUpload, extension })
  }
}

/**
 * The type is part of the id, so 's1-html' and 's1-base64' run apart while two requests for
 * 's1-html' share one run.
 */
const generateTaskId = (slideId: string, type: Output) => `${slideId}-${type}`

/** Hosts give pictures as files or as texts. */
function pictureOf(image: unknown): unknown {
  // A text is taken to be a data URL; anything else is handed on unchanged, and the caller checks
  // that it is a Blob.
  return typeof image === 'string' ? dataUrlToBlob(image) : image
}
