import { isEqual } from 'lodash-es'
import { ModelIdUtil } from '../../core/registry/ModelIdUtil'
import { deepClone } from '../../kernel/base/deepClone'
import { Emitter } from '../../kernel/base/Emitter'
import type { SaveRecord } from '../../kernel/base/SaveRecord'
import { orvuDepsContainer } from '../../kernel/di/container'
import type { IHistoryService } from '../../kernel/ids/IHistoryService'
import { IInitDataService } from '../../kernel/ids/IInitDataService'
import type { Logger } from '../../kernel/ids/ILogService'
import type { IModelService } from '../../kernel/ids/IModelService'
import { IStageService } from '../../kernel/ids/IStageService'
import { FileOptType, type SaveRequest, type StorageModel } from '../../kernel/ids/IStorageService'
import { CostIndicator, perfIndicator } from '../../kernel/monitor/perfIndicator'
import { createSyncError } from '../../package/coursewareErrors'
import { buildBoardSaveInfo, buildSlideSaveInfo } from '../builder/saveInfoBuilder'
import { slideAsOpened } from './slideAsOpened'

const BOARD = ModelIdUtil.getStageId()

/** The last action on each slide, and on the board. */
type ActionInfo = Record<string, string | undefined>

/** Knows what was edited since the last save, undone edits not included, and makes the records to save. */
export class StorageModelManager {
  private _savedActionMap: ActionInfo = {}
  /** As it was before the last build. */
  private _oldSavedActionMap: ActionInfo = {}
  private localChanged = new Emitter()

  onLocalChanged = this.localChanged.event

  constructor(
    private modelService: IModelService,
    private historyService: IHistoryService,
    private logger: Logger,
  ) {
    historyService.onSlideActionChange(() => {
      if (this.isLocalChanged()) this.localChanged.fire()
    })
  }

  isModelChanged(id: string): boolean {
    const savedAction = this._savedActionMap[id]
    const action = this.historyService.getActionInfo(id)[id]
    if (savedAction === action) return false
    this.logger.info(`${id === BOARD ? 'isBoardChanged' : 'isSlideChanged'}: `, id, savedAction, action)
    return true
  }

  isSlideChanged(slideId: string) {
    return this.isModelChanged(slideId)
  }

  isBoardChanged() {
    return this.isModelChanged(BOARD)
  }

  isAnySlideChanged() {
    return this.slideIds.some((slideId) => this.isSlideChanged(slideId))
  }

  isLocalChanged() {
    return this.isAnySlideChanged() || this.isBoardChanged()
  }

  getChangedSlideIds() {
    return this.slideIds.filter((slideId) => this.isSlideChanged(slideId))
  }

  private get slideIds() {
    return orvuDepsContainer.get(IStageService).getSlideIds()
  }

  /** What was edited so far counts as saved from now on. */
  updateActionInfo() {
    this._savedActionMap = this.historyService.getActionInfo([...this.slideIds, BOARD])
  }

  /** For content that came from elsewhere: there is nothing to undo. */
  resetActionInfo() {
    this._savedActionMap = {}
    this.historyService.clear()
  }

  /** After a save that failed. */
  resumeActionInfo() {
    this._savedActionMap = this._oldSavedActionMap
  }

  buildModel(old: StorageModel): SaveRequest {
    this._oldSavedActionMap = this._savedActionMap
    try {
      const cancelTiming = perfIndicator.timeStart(CostIndicator.buildSaveInfo)
      try {
        const built = this.buildChanges(old)
        perfIndicator.timeEnd(CostIndicator.buildSaveInfo)
        return built
      } finally {
        cancelTiming()
      }
    } catch (error) {
      this.logger.error('buildModel error: ', error)
      throw createSyncError('BuildSaveInfo', error)
    }
  }

  private buildChanges(old: StorageModel): SaveRequest {
    const changedSlideIds = new Set(this.getChangedSlideIds())
    const isBoardChanged = this.isBoardChanged()
    this.updateActionInfo()

    const stage = buildBoardSaveInfo()
    const oldSlides = new Map(old.slides.map((slide) => [slide?.id, slide]))
    const diffModel: SaveRequest['diffModel'] = { slides: [] }
    const slides = stage.slides.map((slideId, index) => {
      const oldSlide = oldSlides.get(this.storedIdOf(slideId))
      if (oldSlide && !changedSlideIds.has(slideId)) return oldSlide
      const saveInfo = buildSlideSaveInfo(slideId)
      const operateType = oldSlide ? FileOptType.Modify : FileOptType.Added
      diffModel.slides.push({ index, saveInfo, operateType, asOpened: slideAsOpened })
      return saveInfo
    })
    const board = { ...stage, slides: slides.map(({ id }) => id!) }
    if (!this.validateSlideIds(board.slides, slides)) throw new Error('new boardSaveInfo invalid!')
    // Hosts may add slides past the history; without their place on the board the courseware could not be opened again.
    // And edits of elements that show on every slide count for the slide that was shown.
    const hasOtherSlides = !isEqual(board.slides, old.board.slides)
    const mayDiffer = isBoardChanged || hasOtherSlides || Boolean(board.extensions?.length)
    if (mayDiffer && !isEqual(deepClone(board), deepClone(old.board))) diffModel.board = board

    this.logger.info('build boardSaveInfo: ', board)
    this.logger.info('build storageModel: ', slides, diffModel)
    return { newModel: { board, slides }, diffModel }
  }

  /** Slides that were never shown have no model yet, and don't need one to stay as they are. */
  private storedIdOf(slideId: string): string | undefined {
    if (this.modelService.isModelExist(slideId)) return this.modelService.getModelSync(slideId)!.data.getIn('id')
    return orvuDepsContainer.get(IInitDataService).get(slideId)?.id
  }

  validateSlideIds(ids: readonly string[], slides: readonly SaveRecord[]): boolean {
    if (ids.length === 0 || new Set(ids).size !== ids.length || ids.length !== slides.length) return false
    return ids.every((id, index) => id && id === slides[index].id)
  }
}
