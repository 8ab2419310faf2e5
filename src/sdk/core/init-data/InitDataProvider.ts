/*
 * Turns a stored courseware into records under generated model ids and keeps the stage's list of
 * slides in step with them. A build gives new ids to the slides of the board, stores those that
 * are parsed and then waits for the rest, while resets and updates reuse the ids of slides that
 * are still on the stage. The map from stored to model ids ties these paths together: late slides,
 * sketchpads and later updates find their place through it. Slides and elements without a model
 * become records in the init data service; existing models are updated themselves. Listeners are
 * told only after the stage has its new list.
 */
import { elementRecord } from '../group/elementRecord'
import type { SlideModel } from '../slide/SlideModel'
import type { SaveRecord } from '../../kernel/base/SaveRecord'
import { Emitter } from '../../kernel/base/Emitter'
import type { IDisposable } from '../../kernel/base/Disposable'
import type { DataProvider } from '../../kernel/config/SdkConfig'
import { inject, injectable } from '../../kernel/di/container'
import { IConfigService } from '../../kernel/ids/IConfigService'
import { InitDataUpdateType, type BuildOptions, type IInitDataProvider } from '../../kernel/ids/IInitDataProvider'
import { IInitDataService } from '../../kernel/ids/IInitDataService'
import { IModelIdService } from '../../kernel/ids/IModelIdService'
import { IModelService } from '../../kernel/ids/IModelService'
import { sketchpadId } from '../../kernel/ids/ISketchpadService'
import { IStageService } from '../../kernel/ids/IStageService'
import {
  FileOptType,
  IStorageService,
  type BoardRecord,
  type CoursewareDelta,
  type StorageModel,
} from '../../kernel/ids/IStorageService'
import { uuid } from '../../kernel/utils/uuid'

const GROUP = 'Group'

/**
 * Records are copied one level deep and share what lies below: coursewares hold thousands of elements, and models
 * never change a record in place.
 */
@injectable()
export class InitDataProvider implements IInitDataProvider {
  /**
   * True from the end of a build or a delta update until clear; reset and resetSlides leave it as
   * it is.
   */
  private _isInitDataReady = false
  private initDataUpdated = new Emitter<{ type: InitDataUpdateType }>()
  private slideParsing?: IDisposable
  /** From stored id to model id, also for slides that were never shown and so have no model yet. */
  private slideModelIds = new Map<string, string>()

  onInitDataUpdated = this.initDataUpdated.event

  constructor(
    @inject(IStorageService) private storageService: IStorageService,
    @inject(IInitDataService) private initDataService: IInitDataService,
    @inject(IConfigService) private configService: IConfigService,
    @inject(IModelService) private modelService: IModelService,
    @inject(IModelIdService) private modelIdService: IModelIdService,
    @inject(IStageService) private stageService: IStageService,
  ) {}

  get isInitDataReady() {
    return this._isInitDataReady
  }

  clear() {
    this._isInitDataReady = false
  }

  build(dataProvider?: DataProvider, { beforeInitDataUpdated }: BuildOptions = {}) {
    const { board, slides } = this.storageService.currentStorageModel
    const extensions = this.buildBoardExtensions(board)
    // Slides get an id whether they are parsed or not. With a board of [a, b] and only a parsed,
    // the stage gets two ids, and b's has no record until the slide arrives. The map has to be in
    // place before the loop below, which looks the ids up in it.
    const slideIdMap = new Map(board.slides.map((dataId) => [dataId, uuid()]))
    this.slideModelIds = slideIdMap
    for (const slide of slides) this.buildKnownSlide(slide)

    const currSlideIndex = this.getInitCurrSlideIndex(dataProvider)
    // The ids are known here but the stage doesn't have them yet, so what the hook stores is there
    // before anything can ask for it by way of the stage.
    beforeInitDataUpdated?.({ slideIdMap })
    // The slides have to come after the spread of the board, whose own list holds stored ids
    // instead of model ids.
    this.stageService.reset({ ...board, extensions, slides: [...slideIdMap.values()], currSlideIndex })
    this.initDataUpdated.fire({ type: InitDataUpdateType.INIT })
    this._isInitDataReady = true

    // One subscription at a time: that of an earlier courseware would fill slides which are gone.
    this.slideParsing?.dispose()
    this.slideParsing = this.storageService.onSlideParsed((slide) => this.takeInLateSlide(slide))
  }

  async buildWithSaveInfoData(dataProvider: DataProvider) {
    // Only a provider of type 'model' carries the courseware itself; for others this does nothing.
    if (dataProvider.type !== 'model') return
    const { sketchpad: _unused, ...model } = dataProvider.data
    this.storageService.openByModel(model)
    this.build(dataProvider, {
      beforeInitDataUpdated: ({ slideIdMap }) => this.setSketchpads(model.sketchpads, slideIdMap),
    })
  }

  getInitCurrSlideIndex(dataProvider = this.configService.getDataProvider()) {
    const { slides } = this.storageService.currentStorageModel.board
    // With slides [a, b, c], a wanted c gives 2. An id that isn't listed gives -1, which becomes
    // 0, and so does an empty board.
    return Math.max(0, slides.indexOf(dataProvider?.options?.slideId ?? slides[0]))
  }

  reset({ board, slides, sketchpads }: StorageModel) {
    const slideOnStage = this.stageLookup()
    const records = new Map(slides.map((slide) => [slide?.id, slide]))
    // The lookup reads the present map each time it is called, so the new one is assigned only
    // after the last id has been found through the old one.
    this.slideModelIds = new Map(
      board.slides.map((dataId) => {
        const modelId = slideOnStage(dataId) ?? uuid()
        const slide = records.get(dataId)
        // A slide that is still being parsed keeps its place and is built when it is ready.
        if (slide) this.buildOrUpdateSlide(modelId, slide)
        return [dataId, modelId]
      }),
    )
    this.resetStage(board, [...this.slideModelIds.values()])
    this.setSketchpads(sketchpads, this.slideModelIds)
    this.initDataUpdated.fire({ type: InitDataUpdateType.RESET })
  }

  /**
   * Unlike reset, this gives a replaced slide a new model id even if it has a model, so nothing of
   * the old model is carried over.
   */
  resetSlides(slides: SaveRecord[]) {
    const slideOnStage = this.stageLookup()
    // A copy, because places are overwritten below while the stage still works with its own list.
    const slideIds = [...this.stageService.getSlideIds()]
    for (const slide of slides) {
      const index = slideIds.indexOf(slideOnStage(slide.id!) ?? '')
      // Slides that aren't on the stage are skipped, not appended, so the list keeps its length
      // and order.
      if (index < 0) continue
      const modelId = uuid()
      this.buildSlide(modelId, slide)
      this.slideModelIds.set(slide.id!, modelId)
      slideIds[index] = modelId
    }
    this.resetStage(this.storageService.currentStorageModel.board, slideIds)
    // The index is the same, but the id behind it may be new, so the stage has to turn there again
    // and select the page by its present id.
    this.stageService.jumpSlide(this.stageService.getCurrSlideIndex())
    this.stageService.updateSelectedPage([this.stageService.getCurrSlideId()])
    this.initDataUpdated.fire({ type: InitDataUpdateType.RESET })
  }

  /**
   * Order and removals come from the board's list, contents from the changes: a slide that the
   * board no longer names drops out, whatever the delta says about it.
   */
  updateByDelta({ board, slides }: CoursewareDelta) {
    const slideOnStage = this.stageLookup()
    const changes = new Map(slides.map((change) => [change.saveInfo.id, change]))
    // Filled apart from the field, since the lookup still needs the old ids until the loop is
    // through.
    const slideModelIds = new Map<string, string>()
    for (const dataId of board.slides) {
      const change = changes.get(dataId)
      const presentId = slideOnStage(dataId)
      // Neither on the stage nor in the delta: there is nothing to build it from, so it gets no
      // place.
      if (!presentId && !change) continue
      const modelId = presentId ?? uuid()
      const isToBeBuilt = !this.modelService.isModelExist(modelId)
      // Without a model, a slide is built from its change whatever the type of that change; with
      // one, only Modify touches it. A slide on the stage that has no change just keeps its id.
      if (change && (isToBeBuilt || change.operateType === FileOptType.Modify))
        this.buildOrUpdateSlide(modelId, change.saveInfo)
      slideModelIds.set(dataId, modelId)
    }
    this.slideModelIds = slideModelIds
    this.resetStage(board, [...slideModelIds.values()])
    this.initDataUpdated.fire({ type: InitDataUpdateType.PULL })
    this._isInitDataReady = true
  }

  /** From a slide's stored id to its model id, for slides that are on the stage now. */
  private stageLookup() {
    // Taken once, so answers refer to the stage as it was at this call. An id from the map comes
    // first, one from the model id service second, and either counts only if it is in this set.
    const onStage = new Set(this.stageService.getSlideIds())
    return (dataId: string) =>
      [this.slideModelIds.get(dataId), this.modelIdService.get({ dataId })].find((id) => id && onStage.has(id))
  }

  private resetStage(board: BoardRecord, slides: string[]) {
    this.stageService.reset({ ...board, extensions: this.buildBoardExtensions(board), slides })
  }

  /**
   * Ink is filed under an id derived from the slide's model id, so the map must hold the final ids
   * by now. Sketchpads of slides that aren't in it are dropped.
   */
  private setSketchpads(sketchpads: SaveRecord[] = [], slideIdMap: Map<string, string>) {
    for (const sketchpad of sketchpads) {
      const slideId = slideIdMap.get(sketchpad.slideId)
      if (slideId) this.initDataService.set(sketchpadId(slideId), sketchpad)
    }
  }

  private put(data: SaveRecord): string {
    const id = uuid()
    this.initDataService.set(id, data)
    return id
  }

  private buildBoardExtensions(board: BoardRecord): string[] {
    return (board.extensions ?? []).map((extension) => this.put({ ...extension, board }))
  }

  /**
   * Passes over slides that are still undefined and those that the board doesn't list.
   */
  private buildKnownSlide(slide: SaveRecord | undefined) {
    const modelId = slide && this.slideModelIds.get(slide.id!)
    if (modelId) this.buildSlide(modelId, slide)
  }

  private takeInLateSlide(slide: SaveRecord | undefined) {
    const standIn = slide && this.slideModelIds.get(slide.id!)
    if (!standIn) return
    // A slide that is showing can't lose its model under the viewer, so it is replaced under a new
    // id. Otherwise the id stays and only the model behind it goes.
    if (standIn === this.stageService.getCurrSlideId() && this.modelService.isModelExist(standIn)) {
      this.replaceShownStandIn(standIn, slide)
      return
    }
    // Somebody may have asked for the slide's size or id, and got a model of what stood in.
    this.modelService.deleteModel(standIn)
    this.buildSlide(standIn, slide)
  }

  /** It shows since somebody turned to a slide that couldn't be had. What was put or written there stays. */
  private replaceShownStandIn(standIn: string, slide: SaveRecord) {
    const modelId = uuid()
    const added: string[] = this.modelService.getModelSync(standIn)!.data.get('elements')
    // buildSlide expects records, while the model lists ids, so the added elements are turned back
    // into records first. They come after the slide's own.
    this.buildSlide(modelId, { ...slide, elements: [...slide.elements, ...added.map(elementRecord)] })
    this.slideModelIds.set(slide.id!, modelId)
    // The ink's id depends on the slide's, so it has to move to the new id before the stage
    // switches over.
    const ink = sketchpadId(standIn)
    if (this.modelService.isModelExist(ink))
      this.initDataService.set(sketchpadId(modelId), this.modelService.getModelSync(ink)!.data.getData())
    this.stageService.replaceSlide(standIn, modelId)
  }

  private buildSlide(modelId: string, slide: SaveRecord) {
    if (slide._isUnread && this.storageService.isSlideLate(slide.id!)) {
      this.initDataService.setStandIn(modelId, slide, () => this.storageService.readSlide(slide.id!))
      return
    }
    const elements = this.buildElements(slide.elements, modelId)
    const extensions = ((slide.extensions ?? []) as SaveRecord[]).map((extension) =>
      this.put({ ...extension, slideId: modelId }),
    )
    this.initDataService.set(modelId, { ...slide, elements, extensions })
  }

  /** Members of groups carry the id of the slide too, not that of their group. */
  private buildElements(records: SaveRecord[] = [], slideId: string): string[] {
    return records.map((record) => this.buildElement(record, slideId))
  }

  private buildElement(record: SaveRecord, slideId: string): string {
    // Members are stored before their group, whose record holds their ids: a group g around inner
    // around leaf is stored as leaf, inner, g.
    const members = record._type === GROUP ? { elements: this.buildElements(record.elements, slideId) } : undefined
    return this.put({ ...record, ...members, slideId })
  }

  private buildOrUpdateSlide(modelId: string, slide: SaveRecord) {
    if (this.initDataService.isStandIn(modelId)) this.modelService.deleteModel(modelId)
    if (!this.modelService.isModelExist(modelId)) {
      this.buildSlide(modelId, slide)
      return
    }
    const elements = this.updateElements(slide.elements, modelId)
    const extensions = this.updateElements(slide.extensions, modelId)
    this.modelService.getModelSync<SlideModel>(modelId)!.data.update({ ...slide, elements, extensions })
  }

  /** Elements that have a model already keep it, so that views and selection stay. */
  private updateElements(records: SaveRecord[] = [], slideId: string): string[] {
    return records.map((record) => {
      // Stored ids are looked up within this slide. An element that isn't among the records any
      // more simply drops out of the list returned here.
      const modelId = this.modelIdService.get({ dataId: record.id, slideId })
      const model = modelId && this.modelService.isModelExist(modelId) && this.modelService.getModelSync(modelId)
      if (!model) return this.buildElement(record, slideId)
      // A group that keeps its model can still gain members: each one is checked by itself, and
      // those without a model are built anew.
      const members = record._type === GROUP ? { elements: this.updateElements(record.elements, slideId) } : undefined
      model.ctrlElement.updateInitData({ ...record, ...members })
      return modelId
    })
  }
}
