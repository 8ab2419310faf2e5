import { isEqual, pickBy } from 'lodash-es'
import { Disposable, type IDisposable } from '../kernel/base/Disposable'
import { Emitter } from '../kernel/base/Emitter'
import type { DataProvider, DataProviderOptions } from '../kernel/config/SdkConfig'
import { sdkVersion } from '../kernel/constants/sdkVersion'
import { inject, injectable, orvuDepsContainer } from '../kernel/di/container'
import { IBlobManager } from '../kernel/ids/IBlobManager'
import { IConfigService } from '../kernel/ids/IConfigService'
import type { ICoursewareService, PushedVersion, SyncOptions, SyncResult } from '../kernel/ids/ICoursewareService'
import { IDbManager } from '../kernel/ids/IDbManager'
import { IEventService } from '../kernel/ids/IEventService'
import { IHistoryService } from '../kernel/ids/IHistoryService'
import { IInitDataProvider } from '../kernel/ids/IInitDataProvider'
import { ILogService, LoggerName, type Logger } from '../kernel/ids/ILogService'
import { IModelService } from '../kernel/ids/IModelService'
import { IPublicResourceService } from '../kernel/ids/IPublicResourceService'
import { IReferenceManager, type ReferenceItem } from '../kernel/ids/IReferenceManager'
import { ISelectionService } from '../kernel/ids/ISelectionService'
import { IStageService } from '../kernel/ids/IStageService'
import { ISlideService } from '../kernel/ids/ISlideService'
import { IStorageService, type CoursewareError, type CoursewareFile } from '../kernel/ids/IStorageService'
import type { SaveRequest, SyncErrorCategory } from '../kernel/ids/IStorageService'
import { errorClient } from '../kernel/monitor/errorClient'
import { feMonitor } from '../kernel/monitor/feMonitor'
import { fpsIndicator } from '../kernel/monitor/fpsIndicator'
import { CostIndicator, perfIndicator } from '../kernel/monitor/perfIndicator'
import { uuid } from '../kernel/utils/uuid'
import {
  codedError,
  CoursewareErrorCode,
  createOpenError,
  createSyncError,
  isCoursewareError,
} from '../package/coursewareErrors'
import { BOARD_LINKS, slideReferenceManagers } from '../package/resources/slideReferenceManagers'
import { storageTimingRecorder } from '../package/resources/storageTimingRecorder'
import { buildCoursewareSaveInfo } from './builder/saveInfoBuilder'
import { StorageCacheManager } from './cache/StorageCacheManager'
import { putEditsOnto } from './changes/putEditsOnto'
import { StorageModelManager } from './changes/StorageModelManager'
import { CoursewareDetailsAdapter } from './requests/CoursewareDetailsAdapter'
import { pullUpdate } from './requests/syncRequests'
import { isLocalCourseware, requestToPushCourseware } from './sync/pushCourseware'
import { reportSyncException, SyncReports } from './sync/syncReports'
import { updateFilesInfo } from './sync/updateFilesInfo'
import { WorkLine } from './sync/WorkLine'

const SYNC_LIMIT_MS = 600_000
/** Why a search for a newer version is broken off. That is no failure. */
const COURSEWARE_LEFT = 'The courseware was left.'
/** Whoever leaves a courseware waits no longer for its saves. What isn't sent by then stays on this machine. */
const LEAVE_LIMIT_MS = 30_000
/** A copy takes time too, so only saves that last get one while they run. */
const SLOW_PUSH_MS = 1000

interface SyncTask extends SyncOptions {
  taskId: string
}

interface Outcome extends Pick<SyncResult, 'isConflict' | 'unsendableFiles' | 'incompleteSlides' | 'lackingSlides'> {
  error?: CoursewareError
  isRemoteChanged?: boolean
}

@injectable()
export class CoursewareService extends Disposable implements ICoursewareService {
  private _isSyncing = false
  private _isPushing = false
  private _isOpenFailed = false
  /** The service knows the courseware by another name. */
  private isRenamed = false
  private syncTasks: SyncTask[] = []
  private isSyncWaiting = false
  /** Of a courseware that was left before its save began. */
  private awaitedEdits?: SaveRequest
  private work = new WorkLine()
  private reports = new SyncReports()
  private changes: StorageModelManager
  private cache: StorageCacheManager
  private detailsAdapter = new CoursewareDetailsAdapter()
  private logger: Logger
  private firstSlide?: IDisposable
  private shown?: Promise<void>

  private syncBegin = new Emitter()
  private syncingTruly = new Emitter()
  private syncEnd = new Emitter<SyncResult>()
  private localChanged = new Emitter()
  private openFailed = new Emitter<unknown>()
  onSyncBegin = this.syncBegin.event
  onSyncingTruly = this.syncingTruly.event
  onSyncEnd = this.syncEnd.event
  onLocalChanged = this.localChanged.event
  onOpenFailed = this.openFailed.event

  constructor(
    @inject(IStorageService) private storageService: IStorageService,
    @inject(IBlobManager) private blobManager: IBlobManager,
    @inject(IModelService) modelService: IModelService,
    @inject(IReferenceManager) private referenceManager: IReferenceManager,
    @inject(IHistoryService) private historyService: IHistoryService,
    @inject(IDbManager) dbManager: IDbManager,
    @inject(ILogService) logService: ILogService,
    @inject(IInitDataProvider) private initDataProvider: IInitDataProvider,
    @inject(IConfigService) private configService: IConfigService,
    @inject(ISelectionService) private selectionService: ISelectionService,
    @inject(IPublicResourceService) private publicResourceService: IPublicResourceService,
    @inject(IEventService) private eventService: IEventService,
  ) {
    super()
    this.logger = logService.getLogger(LoggerName.STORAGE)
    this.changes = new StorageModelManager(modelService, historyService, this.logger)
    this.cache = new StorageCacheManager(dbManager, blobManager)
    this._register(storageService.onParsedFinished((isComplete) => isComplete && void this.cacheWhenShown()))
    this._register(this.changes.onLocalChanged(() => this.localChanged.fire()))
    const handleOffline = () => void (this._isSyncing = false)
    globalThis.addEventListener?.('offline', handleOffline)
    this._register({ dispose: () => globalThis.removeEventListener?.('offline', handleOffline) })
  }

  // --- Opening ---

  async open(dataProvider: DataProvider) {
    // A courseware that is left needs no newer version; what was edited in it is still sent.
    const isSaving = this._isPushing || (this.isSyncWaiting && (this.hasEdits() || this.isRenamed))
    if (!isSaving) this.work.abort(COURSEWARE_LEFT)
    const waitingTasks = this.syncTasks.splice(0)
    const leaving = new AbortController()
    const timer = setTimeout(() => {
      leaving.abort()
      this.work.abort()
    }, LEAVE_LIMIT_MS)
    const opened = this.work.run(async () => {
      for (const task of waitingTasks) await this.finishTask(task, () => this.syncBeforeLeaving(leaving.signal))
      clearTimeout(timer)
      // A save that failed meanwhile may have brought back what was edited in the courseware before.
      this.awaitedEdits = undefined
      this.changes.resetActionInfo()
      this._isOpenFailed = false
      this.isRenamed = false
      this.cache.forget()
      this.firstSlide?.dispose()
      this.shown = undefined
      try {
        await this.openInner(this.rememberProvider(dataProvider))
        void this.whenShown().then(() => this.storageService.readOtherSlides())
        this.reportNewestVersion()
        return { isSuccess: true }
      } catch (exception) {
        errorClient()?.captureException(exception)
        const error = this.handleOpenError(exception)
        this._isOpenFailed = true
        this.openFailed.fire(exception)
        this.logger.error('打开课件失败：', error)
        return { isSuccess: false, error }
      }
    })
    // A save that was asked for meanwhile is one of the new courseware.
    void opened.then(() => this.executeSyncTask())
    return opened
  }

  /** Slide range, thumbnails and requests are those of the courseware that was opened last. */
  private rememberProvider(dataProvider: DataProvider): DataProvider {
    const { config } = this.configService
    const options = { baseURL: this.configService.getBaseURL(), ...dataProvider.options }
    config.dataProvider = { ...dataProvider, options }
    return config.dataProvider
  }

  private handleOpenError(error: unknown): CoursewareError {
    return isCoursewareError(error) ? error : createOpenError('UnknownError', error)
  }

  private async openInner({ type, options = {}, data }: DataProvider) {
    if (type === 'local') await this.storageService.open(data)
    if (type !== 'fetch') return
    const { accessType } = options
    if (accessType === 'normal') await this.openNewest(options)
    else if (accessType === 'once') await this.storageService.open(await this.fetchDetail(options))
    else throw new Error(`尚未支持当前访问类型accessType: ${accessType}`)
  }

  private async openNewest(options: DataProviderOptions) {
    const { vxpakId = '', version, expectedSlideRangeMeta } = options
    if (this.configService.isEditMode()) await this.cache.loadUnsavedCache(vxpakId, Number(version) || undefined)
    const unsaved = this.cache.getUnsaved()
    if (unsaved) {
      const detail = await this.fetchDetail({ ...options, version: unsaved.document.version })
      await this.storageService.openByCache(unsaved, detail)
      this.isRenamed = Boolean(unsaved.isRenamed)
      return
    }
    const detail = await this.fetchDetail(options)
    const canUseCopy = !this.configService.getDebugConfig().disableSavedCache && !expectedSlideRangeMeta
    const saved = canUseCopy ? await this.cache.loadSavedCache(vxpakId, detail.version, sdkVersion) : undefined
    if (saved) await this.storageService.openByCache({ model: saved.data }, detail)
    else await this.storageService.open(detail)
  }

  private fetchDetail(options: DataProviderOptions) {
    return this.detailsAdapter.fetch(options)
  }

  private reportNewestVersion() {
    feMonitor.initArgs({ version_value: this.courseware.version })
  }

  /** The first slide is what the user waits for. The others, and the copy for the next time, come after it. */
  private whenShown(): Promise<void> {
    return (this.shown ??= new Promise((resolve) => {
      this.firstSlide = orvuDepsContainer.get(ISlideService).registerSlideMount(() => {
        this.firstSlide?.dispose()
        resolve()
      })
    }))
  }

  private async cacheWhenShown() {
    await this.whenShown()
    await this.updateSyncedCache()
  }

  private async updateSyncedCache() {
    const { cid, version, usePartialSlides } = this.courseware
    // The copy of a part would pass for the whole. And it holds no file list: it needs the service's to be right.
    if (usePartialSlides || this.storageService.isFixFilePath) return
    // Edits that wait on this machine are worth more than a fast start.
    if (await this.cache.hasStoredEdits(cid)) return
    // A save that began meanwhile has put edits into the model, and keeps them itself.
    if (cid === this.courseware.cid && !this._isPushing && this.cache.isEmpty())
      this.cache.updateSavedCache(this.storageService.currentStorageModel, cid, version, sdkVersion)
  }

  // --- The open courseware ---

  private get courseware() {
    return this.storageService.currentCourseware
  }

  getCoursewareDetail() {
    return this.courseware
  }

  getCoursewareSaveInfo(options?: { needAnimation?: boolean }) {
    return buildCoursewareSaveInfo(options)
  }

  /** An author renames the courseware. A player is only told what it is called, and has nothing to send. */
  updateCoursewareName(name: string) {
    if (name === this.courseware.name) return
    this.courseware.name = name
    if (!this.configService.isEditMode()) return
    this.isRenamed = true
    this.localChanged.fire()
  }

  isLocalChanged() {
    return this.changes.isLocalChanged()
  }

  isNeedToPush() {
    return this.isLocalChanged() || this.isRenamed || this.hasUnsavedCache() || isLocalCourseware(this.courseware)
  }

  isPushing() {
    return this._isPushing
  }

  private hasUnsavedCache() {
    const { localVersion, version } = this.cache
    return Boolean(localVersion && version && localVersion > version)
  }

  reset() {
    this.selectionService.clearActiveElements()
    this.initDataProvider.reset(this.storageService.currentStorageModel)
    this.changes.resetActionInfo()
  }

  /** A save that was asked for, but hasn't begun yet, takes its edits along. */
  clear() {
    const isSaveAwaited = this.isSyncWaiting || this.syncTasks.length > 0
    if (isSaveAwaited && this.isLocalChanged())
      this.awaitedEdits = this.changes.buildModel(this.storageService.currentStorageModel)
    this.changes.resetActionInfo()
  }

  /** What a host hands over is new to the service, and so it is saved as an edit is. */
  async replaceCoursewareSlides(replacement: { slideFiles: CoursewareFile[]; referenceFiles: ReferenceItem[] }) {
    const slides = await this.storageService.replaceSlides(replacement)
    this.initDataProvider.resetSlides(slides)
    const { board } = this.storageService.currentStorageModel
    const slideIds = orvuDepsContainer.get(IStageService).getSlideIds()
    for (const { id } of slides) this.historyService.markSlideChanged(slideIds[board.slides.indexOf(id!)])
  }

  // --- Synchronising ---

  sync({ isForceSync = false, ...options }: SyncOptions = {}) {
    const { usePartialSlides, cid, document_version } = this.courseware
    if (usePartialSlides) {
      this.logger.warn(`当前课件 ${cid}-v${document_version} 只加载了部分课件页面，此配置下禁止同步`)
      return
    }
    if (isForceSync || !this._isSyncing) this.syncTasks.push({ ...options, isForceSync, taskId: uuid() })
    void this.executeSyncTask()
  }

  private async executeSyncTask(): Promise<void> {
    if (this._isSyncing) return
    const task = this.syncTasks.shift()
    if (!task) return
    await this.finishTask(task, () => this.syncInner())
    return this.executeSyncTask()
  }

  private async finishTask(task: SyncTask, sync: () => Promise<SyncResult>) {
    let result: SyncResult
    try {
      result = await sync()
    } catch (error) {
      this._isSyncing = this._isPushing = false
      result = { error, isSuccess: false }
    }
    try {
      task.cb?.(result)
    } catch (error) {
      this.logger.error('执行同步结束回调报错： ', error)
    }
  }

  private async syncInner(): Promise<SyncResult> {
    if (this._isOpenFailed) return { isSuccess: false }
    this.fireSyncBegin()
    this.isSyncWaiting = true
    return this.work.run(async (signal) => {
      try {
        // A newer version, or a save, needs to know what all slides are now.
        await this.storageService.readOtherSlides(signal)
        // A new name alone must not take the place of what somebody else has saved.
        const isNameAlone = isEqual(pickBy(this.reasonsToPush()), { isRenamed: true })
        if (isNameAlone) await this.withinLimit('PullTimeout', () => this.pull(signal))
      } finally {
        this.isSyncWaiting = false
      }
      return (await this.pushWhenNeeded(signal)) ?? this.pullTask(signal)
    })
  }

  /** For a task that the opening of another courseware has overtaken: what it should send belongs to this one. */
  private async syncBeforeLeaving(signal: AbortSignal): Promise<SyncResult> {
    if (this._isOpenFailed) return { isSuccess: false }
    this.fireSyncBegin()
    const pushed = await this.pushWhenNeeded(signal)
    if (pushed) return pushed
    const result = { isSuccess: true, isRemoteChanged: false }
    this.fireSyncEnd(result)
    return result
  }

  private async pushWhenNeeded(signal: AbortSignal): Promise<SyncResult | undefined> {
    const reasons = this.reasonsToPush()
    if (!Object.values(reasons).includes(true)) return undefined
    this.logger.info('isNeedToPush: ', reasons)
    return this.pushTask(reasons.isLocalChanged, signal)
  }

  private reasonsToPush() {
    return {
      isLocalChanged: this.hasEdits(),
      isRenamed: this.isRenamed,
      hasUnsavedCache: this.hasUnsavedCache(),
      isLocalCourseware: isLocalCourseware(this.courseware),
      isFixFilePath: this.storageService.isFixFilePath,
    }
  }

  private hasEdits() {
    return Boolean(this.awaitedEdits) || this.isLocalChanged()
  }

  private fireSyncBegin() {
    this._isSyncing = true
    this.syncBegin.fire()
  }

  private async pushTask(isLocalChanged: boolean, signal: AbortSignal): Promise<SyncResult> {
    this._isPushing = true
    this.syncingTruly.fire()
    const startedAt = Date.now()
    const { error, ...outcome } = await this.withinLimit('PushTimeout', () => this.push(isLocalChanged, signal))
    if (error) {
      this.logger.error('pushError: ', error)
      reportSyncException(error)
    } else {
      this.storageService.setFilePathFixed(true)
      const seconds = (Date.now() - startedAt) / 1000
      this.logger.info('同步耗时: ', seconds, 's')
      if (seconds > 0) feMonitor.pushValue({ event: 'sync_time', value: seconds })
    }
    this._isPushing = false
    const result = { ...outcome, isSuccess: !error, error, isLocalChanged: true }
    this.fireSyncEnd(result)
    this.reportSyncResult(error, 'push')
    return result
  }

  private async pullTask(signal: AbortSignal): Promise<SyncResult> {
    const { error, isRemoteChanged } = await this.withinLimit('PullTimeout', () => this.pull(signal))
    if (error) {
      this.logger.error('pullError: ', error)
      reportSyncException(error)
    }
    const result = { isSuccess: !error, error, isRemoteChanged }
    this.fireSyncEnd(result)
    if (isRemoteChanged || error) this.reportSyncResult(error, 'pull')
    return result
  }

  /** Work that takes too long is broken off, so that the next task finds nothing half done. */
  private async withinLimit(category: SyncErrorCategory, work: () => Promise<Outcome>): Promise<Outcome> {
    let timeout: CoursewareError | undefined
    const timer = setTimeout(() => {
      timeout = createSyncError(category, codedError(CoursewareErrorCode.timeout, 'The time limit has passed.'))
      this.work.abort()
    }, SYNC_LIMIT_MS)
    try {
      const outcome = await work()
      return outcome.error && timeout ? { ...outcome, error: timeout } : outcome
    } finally {
      clearTimeout(timer)
    }
  }

  private fireSyncEnd(result: SyncResult) {
    this._isSyncing = false
    this.syncEnd.fire(result)
  }

  private reportSyncResult(error: CoursewareError | undefined, kind: 'push' | 'pull') {
    const { hash, version } = this.courseware
    const report = { kind, hash, version, mode: this.configService.getEditMode() }
    if (error) {
      this.reports.reportFailure(error, report)
      return
    }
    this.reports.reportSuccess(report)
    this.eventService.emit('sync_success', version)
  }

  private async push(isLocalChanged: boolean, signal: AbortSignal): Promise<Outcome> {
    const cancelMeasuring = fpsIndicator.fpsStart('push_courseware_fps')
    let built: SaveRequest | undefined
    try {
      built = await this.buildCourseware()
    } catch (error) {
      cancelMeasuring()
      this.changes.resumeActionInfo()
      return { error: handleSyncError(error, 'PushUnknownError') }
    }
    // It carries the edits to a later push, also when the page ends before this one.
    const keepCopy = () => {
      const { courseware: document, isRenamed } = this
      const isNameKept = !isRenamed || this.cache.getUnsaved()?.document.name === document.name
      if (!isLocalChanged && isNameKept) return
      this.cache.cacheUnsaved({ document, model: this.storageService.currentStorageModel, isRenamed })
    }
    const slowPush = setTimeout(keepCopy, SLOW_PUSH_MS)
    try {
      const { blobManager, logger } = this
      const { name } = this.courseware
      const { pushed, isConflict, unsendable } = await requestToPushCourseware(this.courseware, {
        blobManager,
        logger,
        signal,
      })
      clearTimeout(slowPush)
      this.isRenamed = this.courseware.name !== name
      // A name that was typed meanwhile is sent next.
      this.updateCourseware(this.isRenamed ? { ...pushed, name: undefined } : pushed)
      this.debugLog()
      return {
        isConflict,
        unsendableFiles: unsendable.length,
        lackingSlides: this.slidesWith(unsendable),
        incompleteSlides: built ? this.storageService.incompleteSlides : [],
      }
    } catch (exception) {
      keepCopy()
      const error = handleSyncError(exception, 'PushUnknownError')
      return { error, lackingSlides: this.slidesWith([error.missingHash]) }
    } finally {
      clearTimeout(slowPush)
      const diffSlide = built?.diffModel.slides.map(({ saveInfo }) => saveInfo.id) ?? []
      fpsIndicator.fpsEnd('push_courseware_fps', { diffSlide })
    }
  }

  /** All slides show what the board has. */
  private slidesWith(hashes: (string | undefined)[]): number[] {
    const { slides } = this.storageService.currentStorageModel.board
    const has = (owner: string) =>
      [...slideReferenceManagers.get(owner).uriList.values()].some(({ hash }) => hash && hashes.includes(hash))
    const isOnBoard = has(BOARD_LINKS)
    return [...slides.keys()].filter((index) => isOnBoard || has(slides[index]))
  }

  private async buildCourseware(): Promise<SaveRequest | undefined> {
    if (!this.hasEdits()) return undefined
    const { awaitedEdits } = this
    this.awaitedEdits = undefined
    const { currentStorageModel } = this.storageService
    const built = awaitedEdits
      ? putEditsOnto(currentStorageModel, awaitedEdits)
      : this.changes.buildModel(currentStorageModel)
    perfIndicator.timeStart(CostIndicator.buildCourseware)
    await this.storageService.save(built)
    perfIndicator.timeEnd(CostIndicator.buildCourseware, storageTimingRecorder.getTimingData())
    return built
  }

  updateCourseware(pushed: PushedVersion) {
    this.updateDocumentInfo(pushed)
    const { referenceManager, blobManager } = this
    updateFilesInfo(this.courseware, pushed, { referenceManager, blobManager })
    this.referenceManager.reset()
    const { currentStorageModel } = this.storageService
    this.cache.updateSavedCache(currentStorageModel, pushed.cid, this.courseware.version, sdkVersion)
    this.publicResourceService.saveResourcesByReference().catch((error: unknown) => {
      this.logger.warn('Shared material is uploaded again the next time.', error)
    })
  }

  private updateDocumentInfo({ version, cid, name }: PushedVersion) {
    if (version !== undefined) this.courseware.version = Number(version)
    if (cid) this.courseware.cid = cid
    if (name) this.courseware.name = name
    this.reportNewestVersion()
  }

  private async pull(signal: AbortSignal): Promise<Outcome> {
    try {
      const { cid, version } = this.courseware
      const update = await pullUpdate({ cid, version }, signal)
      if (update.isAlreadyNewest) return { isRemoteChanged: false }
      this.syncingTruly.fire()
      const apply = await this.storageService.prepareUpdate(update.data, signal)
      // Edits made meanwhile would be overwritten. They are pushed next instead.
      if (this.isLocalChanged()) {
        this.syncTasks.unshift({ taskId: uuid() })
        return { isRemoteChanged: false }
      }
      const { name } = this.courseware
      const delta = apply()
      if (this.isRenamed) {
        // A name alone takes nothing away from the newer version, and follows it.
        this.courseware.name = name
        this.syncTasks.unshift({ taskId: uuid() })
      }
      this.selectionService.clearActiveElements()
      this.initDataProvider.updateByDelta(delta)
      this.logger.info('拉取最新课件数据成功：', this.courseware.version)
      this.debugLog()
      this.changes.resetActionInfo()
      await this.updateSyncedCache()
      return { isRemoteChanged: true }
    } catch (error) {
      if (signal.reason === COURSEWARE_LEFT) return { isRemoteChanged: false }
      return { isRemoteChanged: true, error: handleSyncError(error, 'PullUnknownError') }
    }
  }

  private debugLog() {
    const { currentCourseware, currentStorageModel } = this.storageService
    const tables = [this.referenceManager, this.blobManager]
    this.logger.info('课件数据已更新，请确认：', ...tables, currentCourseware, currentStorageModel)
  }
}

function handleSyncError(error: unknown, category: SyncErrorCategory): CoursewareError {
  return isCoursewareError(error) ? error : createSyncError(category, error)
}
