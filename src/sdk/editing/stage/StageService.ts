/*
 * Gives the rest of the editor one way to the board: stored records become models here, are placed
 * on the stage through `ctrlStage`, and listeners are told. Inserting, deleting and sorting slides
 * and applying a theme run inside `recordStep`, so they can be undone, while `reset` and
 * `replaceSlide` drop the history instead. Jumps by index, id or stored id meet in `jumpSlide`;
 * where a step or an undo has led is announced to hosts as `slide.goto`. Previews and the elements
 * of all slides are handed to `HiddenSlide` and `StageElements`, which call back into this
 * service.
 */
import { debounce } from 'lodash-es'
import { ModelIdUtil } from '../../core/registry/ModelIdUtil'
import type { SlideModel } from '../../core/slide/SlideModel'
import type { StageModel } from '../../core/stage/StageModel'
import { CursorManager } from '../../kernel/base/CursorManager'
import { Emitter, type Listener } from '../../kernel/base/Emitter'
import type { Point, Size } from '../../kernel/base/PositionInfo'
import type { SaveRecord } from '../../kernel/base/SaveRecord'
import { inject, injectable, orvuDepsContainer } from '../../kernel/di/container'
import type { ComponentDescriptor } from '../../kernel/ids/ComponentDescriptor'
import { IAnimationService } from '../../kernel/ids/IAnimationService'
import { IComponentService } from '../../kernel/ids/IComponentService'
import { IEventService } from '../../kernel/ids/IEventService'
import { IHistoryService, type UndoRedoEvent } from '../../kernel/ids/IHistoryService'
import { IModelIdService } from '../../kernel/ids/IModelIdService'
import { IModelService } from '../../kernel/ids/IModelService'
import { ISlideService } from '../../kernel/ids/ISlideService'
import type {
  BeforeSwitchEvent,
  IStageService,
  NewSlideOptions,
  SlideGotoEvent,
  SlideSwitchEvent,
  SlideTheme,
} from '../../kernel/ids/IStageService'
import type { ModelSlotHandle, SlotComponent, StageSlotType, UtilSlotHandle } from '../../kernel/ids/slots'
import { uuid } from '../../kernel/utils/uuid'
import { recordStep } from '../history/recordStep'
import { createModels, createSlideModel } from './createSlideModel'
import { HiddenSlide } from './HiddenSlide'
import { StageElements } from './StageElements'

const RESIZE_PAUSE_MS = 100
const EMPTY_SLIDE = { keepIndependentSize: false, _isBackgroundAlone: false }

/**
 * The stage model holds the board; this service makes the models that go on it and tells who listens. The slide,
 * selection and animation services take this one at construction, so they are looked up when they are needed.
 */
@injectable()
export class StageService implements IStageService {
  readonly ctrlStage
  readonly cursorManager = new CursorManager()
  needCenterSlideAfterResize = true

  private stageMount = new Emitter()
  private startDisplay = new Emitter()
  private initDataUpdate = new Emitter()
  private hideExitDisplay = new Emitter<{ isShow: boolean }>()
  private stageReset = new Emitter()
  private elementFullscreenChange = new Emitter<boolean>()
  private selectedPageUpdate = new Emitter<string[]>()
  private pageResourceLoaded = new Emitter<number>()
  /** Of several steps that wait for one slide, only the last tells of it. */
  private lastStep?: symbol
  private hiddenSlide: HiddenSlide
  private stageElements: StageElements

  /**
   * Only the subscribing side of each emitter is public; firing stays in this class. Field
   * initialisers run from top to bottom, so the emitters have to stay above these lines.
   */
  registerStageMount = this.stageMount.event
  registerStartDisplay = this.startDisplay.event
  onInitDataUpdate = this.initDataUpdate.event
  onHideExitDisplay = this.hideExitDisplay.event
  onReset = this.stageReset.event
  onElementFullscreenChange = this.elementFullscreenChange.event
  onUpdateSelectedPage = this.selectedPageUpdate.event
  onPageResourceLoaded = this.pageResourceLoaded.event
  /**
   * Set in the constructor, because the hidden slide that owns the emitter is made there.
   */
  onPreviewElementChange
  onHiddenSlideStateChanged

  constructor(
    @inject(IModelService) private modelService: IModelService,
    @inject(IModelIdService) private modelIdService: IModelIdService,
    @inject(IHistoryService) private historyService: IHistoryService,
    @inject(IComponentService) private componentService: IComponentService,
    @inject(IEventService) private eventService: IEventService,
  ) {
    // The stage model has to exist before this service is constructed; without it this line
    // throws.
    this.ctrlStage = modelService.getModelSync<StageModel>(ModelIdUtil.getStageId(), 'Stage')!.ctrlStage
    this.ctrlStage.onInitDataUpdate(() => this.initDataUpdate.fire())
    historyService.onAfterUndo((step) => this.showChangedSlide(step))
    historyService.onAfterRedo((step) => this.showChangedSlide(step))
    // Both helpers receive this service while it is still being built, so their constructors may
    // only store it and not call it.
    this.stageElements = new StageElements(this, modelService, componentService)
    this.hiddenSlide = new HiddenSlide(this, modelService)
    this.onPreviewElementChange = this.hiddenSlide.previewChange.event
    this.onHiddenSlideStateChanged = this.hiddenSlide.stateChange.event
  }

  /** Nothing is undone or redone unseen. A step may also take away the slide that is shown. */
  private showChangedSlide({ slideIds }: UndoRedoEvent) {
    const current = this.getCurrSlideIndex()
    // Slides that the step has taken off the board give -1 and are left out.
    const changed = slideIds.map((id) => this.indexOfSlide(id)).filter((index) => index >= 0)
    // Stays if the current slide is among the changed ones, otherwise goes to the first that is
    // listed: with changes at 0 and 4 while 2 is shown, it goes to 0. The jump is made even to the
    // current index, because that index may have lost its slide.
    this.jumpSlide(changed.includes(current) ? current : (changed[0] ?? current))
    // Read again rather than taken from the jump's target, as the stage may have settled on
    // another slide. Hosts hear of it only if the index has changed.
    const shown = this.getCurrSlideIndex()
    if (shown !== current) this.announceSlide(shown)
  }

  private get slideService() {
    return orvuDepsContainer.get(ISlideService)
  }

  triggerStageMount() {
    this.stageMount.fire()
  }

  triggerStartDisplay() {
    this.startDisplay.fire()
  }

  /**
   * An arrow function in a field, so it can be passed on as a callback without losing `this`.
   */
  setShowDisplayBtn = (value: { isShow: boolean }) => this.hideExitDisplay.fire(value)

  emitElementFullscreenChange(isFullscreen: boolean) {
    this.elementFullscreenChange.fire(isFullscreen)
  }

  handlePageResourceLoaded() {
    this.pageResourceLoaded.fire(this.getCurrSlideIndex())
  }

  async tryToExitFullscreen() {
    // The browser rejects `exitFullscreen` when nothing is in fullscreen, hence the check.
    if (document.fullscreenElement) return document.exitFullscreen()
  }

  updateCenterSlideAttribute = (isCentered: boolean) => {
    this.needCenterSlideAfterResize = isCentered
  }

  // The slides and the current one

  beforeSlideSwitch(listener: Listener<BeforeSwitchEvent>) {
    return this.ctrlStage.beforeSlideSwitch(listener)
  }

  onSlideSwitch(listener: Listener<SlideSwitchEvent>) {
    return this.ctrlStage.onSlideSwitch(listener)
  }

  onSlideNumChange(listener: Listener<void>) {
    return this.ctrlStage.onSlideNumChange(listener)
  }

  getSlideIds() {
    return this.ctrlStage.getSlideIds()
  }

  /**
   * Gives -1 for a slide that isn't on the board. `showChangedSlide`, `adjustSlideOrder` and
   * `updateSelectedPage` build on that.
   */
  indexOfSlide(slideId: string) {
    return this.getSlideIds().indexOf(slideId)
  }

  getCurrSlideIndex() {
    return this.ctrlStage.getCurrSlideIndex()
  }

  /**
   * Undefined when there is no slide at the current index, as on an empty board.
   */
  getCurrSlideId() {
    return this.getSlideIds()[this.getCurrSlideIndex()]
  }

  getCurrSlideDataId() {
    return this.getSlideDataIdByIndex(this.getCurrSlideIndex())
  }

  /**
   * An index without a stored id gives an empty string, whereas `getSlideSaveInfoIdById` throws if
   * the model is missing.
   */
  getSlideDataIdByIndex(index: number): string {
    return this.storedIdOf(this.getSlideIds()[index]) ?? ''
  }

  getSlideSaveInfoIdById(slideId: string): string {
    const model = this.modelService.getModelSync<SlideModel>(slideId)
    if (!model) throw new Error('slide model not exist')
    return model.data.get('id')
  }

  getSlideIdBySaveInfoId(saveInfoId: string) {
    // A slide that was never shown has no model yet, and so isn't known by its stored id.
    const slideId = this.modelIdService.get({ dataId: saveInfoId }) ?? this.findSlideByStoredId(saveInfoId)
    if (!slideId) throw new Error(`get slide model id fail, save info id: ${saveInfoId}`)
    return slideId
  }

  getSlideModelJsonById(slideIds: string[]) {
    return this.ctrlStage.getSlideModelJsonById(slideIds)
  }

  /**
   * Asks for the model of one slide after another in board order until a stored id matches. Asking
   * is also what makes the id of a slide known that was never shown.
   */
  private findSlideByStoredId(saveInfoId: string) {
    return this.getSlideIds().find((slideId) => this.storedIdOf(slideId) === saveInfoId)
  }

  private storedIdOf(slideId: string): string | undefined {
    return this.modelService.getModelSync<SlideModel>(slideId)?.data.get('id')
  }

  jumpSlide(index: number) {
    this.ctrlStage.jumpSlide(index)
  }

  prevSlide() {
    this.jumpSlide(this.getComingSlideIndex() - 1)
  }

  nextSlide() {
    this.jumpSlide(this.getComingSlideIndex() + 1)
  }

  /** Who presses on while a slide is being read gets as far as with slides that are there. */
  private getComingSlideIndex() {
    // `??` rather than `||`, as an awaited index of 0 is a real target. If slide 3 is awaited
    // while 2 is still shown, pressing on leads to 4.
    return this.ctrlStage.getAwaitedIndex() ?? this.getCurrSlideIndex()
  }

  /** An unknown id leads to the first slide. */
  jumpSlideById(slideId: string) {
    this.jumpSlide(Math.max(0, this.indexOfSlide(slideId)))
  }

  /**
   * Looks only among the slides on the board. Unlike `getSlideIdBySaveInfoId`, it doesn't throw
   * for an unknown id but ends up at the first slide.
   */
  jumpSlideByDataId(saveInfoId: string) {
    this.jumpSlideById(this.findSlideByStoredId(saveInfoId) ?? '')
  }

  next(emit = true) {
    return this.step('next', emit)
  }

  prev(emit = true) {
    return this.step('prev', emit)
  }

  /**
   * Lets the animation service play one step and then works out where that has led. There is no
   * jump in here: turning the page is left to the animation service, which answers true if the
   * slide has stayed. That answer is returned whether or not an event is sent.
   */
  private async step(direction: 'next' | 'prev', emit: boolean) {
    // Each call leaves its own symbol here, so after waiting a step can tell whether a later one
    // has begun.
    const step = (this.lastStep = Symbol())
    // Taken before the first `await`, because the current index may have moved on once the
    // animation has been played.
    const index = this.getCurrSlideIndex()
    const animations = orvuDepsContainer.get(IAnimationService)
    const hasStayed = await (direction === 'next' ? animations.playNext() : animations.playPrev())
    const hasWaited = await this.ctrlStage.turn
    // Another step or jump has led on from here before the slide was there.
    if (hasWaited === false || (hasWaited && step !== this.lastStep)) return hasStayed
    const neighbour = direction === 'next' ? index + 1 : index - 1
    // After a wait, the stage knows where it has arrived. Without one the neighbour is used, so
    // that a step past the end stays recognisable: from index 1 of two slides it gives 2, which
    // `announceSlide` drops. The current index would announce the last slide once more.
    const reached = hasWaited ? this.getCurrSlideIndex() : neighbour
    // A direction is passed only if the slide has stayed; an event without a type means that
    // another slide was reached.
    if (emit) this.announceSlide(hasStayed ? index : reached, hasStayed ? direction : undefined)
    return hasStayed
  }

  /** Tells hosts where a step has led to. */
  private announceSlide(slideIndex: number, type?: SlideGotoEvent['type']) {
    if (slideIndex < 0 || slideIndex >= this.getSlideIds().length) return
    const event: SlideGotoEvent = { slideIndex, slideId: this.getSlideDataIdByIndex(slideIndex) }
    if (type) event.type = type
    this.eventService.emit('slide.goto', event)
  }

  // New, removed and changed slides

  createSlideSaveInfo = async (options: NewSlideOptions = {}): Promise<SaveRecord | undefined> => {
    const { source, color, size, activity, isHiddenSlide, keepIndependentSize, _isBackgroundAlone } = options
    const { creator } = await this.componentService.getComponent('Slide')
    // The undefined result is passed on by the methods that add slides, so callers have to expect
    // no id.
    if (!creator) return undefined
    const { background, themeId } = await this.generateBackground(source, color)
    // The board's size fills in what is missing, side by side. Because of the `||`, a width or
    // height of 0 counts as missing too.
    const boardSize = this.getSlideOriginSize()
    return creator({
      id: uuid(),
      width: size?.width || boardSize.width,
      height: size?.height || boardSize.height,
      theme: themeId,
      keepIndependentSize: Boolean(keepIndependentSize),
      _isBackgroundAlone: Boolean(_isBackgroundAlone),
      background: isHiddenSlide ? { _type: 'ColorBrush', color: '#000' } : background,
      extensions: activity,
    })
  }

  /** Without a picture or a colour of its own a slide takes the board's theme. */
  async generateBackground(source?: string, color?: string) {
    if (source || color) return { background: await this.slideService.createBackground(color, source), themeId: -1 }
    // A board without a theme gives undefined for both the background and the id.
    const theme = this.ctrlStage.getThemeForBoard()
    return { background: theme?.themeBrush, themeId: theme?.themeId }
  }

  /** Makes the slide's model only; it isn't on the board. */
  async createEmptySlide(saveInfoId: string) {
    const record = await this.createSlideSaveInfo(EMPTY_SLIDE)
    // The caller's id replaces the generated one, so the slide is stored under the id that was
    // asked for.
    return record && createSlideModel(this.modelService, { ...record, id: saveInfoId })
  }

  async addSlide(options: NewSlideOptions = {}): Promise<string | undefined> {
    const record = await this.createSlideSaveInfo(options)
    return record && this.placeSlide(record, options)
  }

  addSlideAndGoto = async (options: NewSlideOptions = {}) => {
    // Awaited before the step begins, so that the recorded part runs in one go. The insertion
    // inside records a step of its own, but together with the jump it is undone at once.
    const record = await this.createSlideSaveInfo(options)
    if (!record) return undefined
    return recordStep(() => {
      const slideId = this.placeSlide(record, options)
      if (slideId) this.jumpSlideById(slideId)
      return slideId
    })
  }

  /**
   * A hidden slide is handed over for previews and gives no id, which also keeps `addSlideAndGoto`
   * from jumping to it.
   */
  private placeSlide(record: SaveRecord, { isHiddenSlide, index }: NewSlideOptions): string | undefined {
    if (!isHiddenSlide) return this.insertSlides([record], index)[0]
    this.hiddenSlide.use(record)
    return undefined
  }

  /** Inserts the slides after the one at `index`. With an index outside the board they get models, but no place. */
  insertSlides(slideInfos: SaveRecord[], index = this.getCurrSlideIndex()) {
    // Records that give no slide model are left out before inserting. With an `index` of 0, a
    // single new slide lands at position 1.
    const slideIds = slideInfos
      .map((record) => createSlideModel(this.modelService, record))
      .filter((slideId) => slideId !== undefined)
    return recordStep(() => this.ctrlStage.insertSlides(slideIds, index))
  }

  /** The current index stays, even past the end: callers jump to the slide that they want to show. */
  deleteSlides(slideIds: string[]) {
    recordStep(() => this.ctrlStage.deleteSlides(slideIds))
  }

  /** By another model of the same slide. */
  replaceSlide(slideId: string, newId: string) {
    this.ctrlStage.replaceSlide(slideId, newId)
    // They would lead to the old one.
    this.historyService.forgetSteps()
  }

  /** Slides that aren't listed leave the board. */
  adjustSlideOrder(slideIds: string[]) {
    // Remembered by id, as sorting changes the index: if `slide-2` moves from 1 to 0, the jump
    // goes to 0. If the current slide isn't listed, its index is -1 and no jump is made.
    const currSlideId = this.getCurrSlideId()
    recordStep(() => {
      this.ctrlStage.adjustSlideOrder(slideIds)
      const index = this.indexOfSlide(currSlideId)
      if (index >= 0) this.jumpSlide(index)
    })
  }

  /** One undo step. */
  async applyTheme({ themeId = 0, themeColor = '#ffffff', themeMaterials }: SlideTheme = {}) {
    const slideIds = this.getSlideIds()
    const { slideService } = this
    // Both backgrounds are ready before the step begins, so that only the changes themselves are
    // recorded and one undo takes them all back.
    const cover = await slideService.createBackground(themeColor, themeMaterials?.coverPage)
    const content = await slideService.createBackground(themeColor, themeMaterials?.contentPage)
    recordStep(() => {
      slideIds.forEach((slideId, index) => {
        // Comes before the check for an independent background, so slides that keep their
        // background still get the theme's id.
        slideService.setEditableProperty([{ property: 'theme', value: { themeId } }], slideId)
        if (slideService.hasIndependentBackground(slideId)) return
        // Goes by the position on the board. If the first slide keeps its own background, the
        // cover isn't passed on to the second.
        const background = index === 0 ? cover : content
        slideService.setEditableProperty([{ property: 'background', value: background }], slideId)
      })
      // The board remembers the content background, not the cover; `generateBackground` gives it
      // to slides that are added later.
      this.ctrlStage.setThemeForBoard(themeId, content)
    })
  }

  reset(stageData: SaveRecord) {
    this.ctrlStage.reset(stageData)
    // What came in from elsewhere would be taken away by undoing what was done before.
    this.historyService.forgetSteps()
    // Fired last, so listeners find the new board and no steps that lead back to the old one.
    this.stageReset.fire()
  }

  updateSelectedPage(slideIds: string[]) {
    // An empty list fires nothing. Ids that aren't on the board are filtered out afterwards, so
    // listeners can still receive an empty list.
    if (slideIds.length > 0) this.selectedPageUpdate.fire(slideIds.filter((id) => this.indexOfSlide(id) >= 0))
  }

  // Size, scrolling and rotation

  onResize(listener: Listener<Size>) {
    return this.ctrlStage.onResize(listener)
  }

  getSize() {
    return this.ctrlStage.getSize()
  }

  /**
   * Has to stay above `resize`, whose initialiser wraps this function.
   */
  resizeImmediately = (size: Size) => this.ctrlStage.resize(size)

  /** A window that is being dragged larger reports many sizes; the last one counts. */
  resize = debounce(this.resizeImmediately, RESIZE_PAUSE_MS)

  getOffset() {
    return this.ctrlStage.getOffset()
  }

  getSlideScrollOffset() {
    return this.ctrlStage.getSlideScrollOffset()
  }

  setSlideScrollOffset(offset: Partial<Point>) {
    this.ctrlStage.setSlideScrollOffset(offset)
  }

  getSlideSize() {
    const size = this.slideService.getSize()
    // A slide size with a side missing or 0 is passed over in favour of the board's.
    return size?.width && size.height ? size : this.getSlideOriginSize()
  }

  getSlideOriginSize() {
    return this.ctrlStage.getSlideSize()
  }

  /**
   * Changes the board's size, which new slides take by default, and then the slides already there,
   * except those that keep a size of their own.
   */
  setSlideSize(size: Size) {
    this.ctrlStage.setSlideSize(size)
    for (const slideId of this.getSlideIds())
      if (!this.slideService.isKeepIndependentSize(slideId)) this.slideService.setSize(size, slideId)
  }

  onSlideRotate(listener: Listener<void>) {
    return this.ctrlStage.onSlideRotate(listener)
  }

  getSlideRotation(slideId?: string) {
    return this.ctrlStage.getSlideRotation(slideId)
  }

  setSlideRotation(degrees: number) {
    this.ctrlStage.setSlideRotation(degrees)
  }

  // The stage in the page

  getStageRef() {
    return this.ctrlStage.getStageRef()
  }

  getCrossSlideRef() {
    return this.ctrlStage.getCrossSlideRef()
  }

  getSlideContainerRef() {
    return this.ctrlStage.getSlideContainerRef()
  }

  setBackgroundMode(isBackgroundMode: boolean) {
    this.ctrlStage.setBackgroundMode(isBackgroundMode)
  }

  getBackgroundMode() {
    return this.ctrlStage.getBackgroundMode()
  }

  enableShortcuts() {
    this.ctrlStage.enableShortcuts()
  }

  disableShortcuts() {
    this.ctrlStage.disableShortcuts()
  }

  addUtilSlot(component: SlotComponent, props: object, type?: `${StageSlotType}`): UtilSlotHandle {
    return this.ctrlStage.addUtilSlot(component, props, type)
  }

  addSlot(slotId: string, initData: SaveRecord, component: ComponentDescriptor): ModelSlotHandle {
    return this.ctrlStage.addSlot(slotId, initData, component)
  }

  // The hidden slide, in which single elements are previewed

  getHiddenSlide() {
    return this.hiddenSlide.record
  }

  getHiddenSlideState() {
    return this.ctrlStage.getHiddenSlideState()
  }

  setHiddenSlideState(isShown: boolean) {
    this.hiddenSlide.show(isShown)
  }

  /**
   * `index` chooses the record shown first; the others are reached with the pager. A slide must
   * have been added with `isHiddenSlide` before, or no element is placed.
   */
  previewElementInHiddenSlide(elementData: SaveRecord[], index = 0) {
    this.hiddenSlide.preview(elementData, index)
  }

  setCenterPosition(elementData: SaveRecord) {
    this.hiddenSlide.center(elementData)
  }

  clearHiddenSlide() {
    this.hiddenSlide.clear()
  }

  // What belongs to all slides

  getStageElementsExtension() {
    return this.stageElements.extension
  }

  getStageElementIds() {
    return this.stageElements.ids
  }

  getStageElements() {
    return this.getStageElementIds().map((id) => this.modelService.getModelSync(id)!)
  }

  /**
   * False for any id as long as the extension doesn't exist, because the list is empty then.
   */
  isStageElement(id: string) {
    return this.getStageElementIds().includes(id)
  }

  addStageElements(elementData: SaveRecord[], select = true) {
    return this.stageElements.add(elementData, select)
  }

  /**
   * Does nothing for an empty list or while there is no extension; deleting never creates one.
   */
  deleteStageElementsById(ids: string[]) {
    if (ids.length > 0) this.stageElements.extension?.ctrlElement.deleteElementsById(ids)
  }

  getExtensionIds() {
    return this.ctrlStage.getExtensionIds()
  }

  getExtensions() {
    return this.getExtensionIds().map((id) => this.modelService.getModelSync(id)!)
  }

  /**
   * The models come first, because the stage is given only their ids.
   */
  addExtensions(extensionData: SaveRecord[]) {
    const ids = createModels(this.modelService, extensionData)
    this.addExtensionsByIds(ids)
    return ids
  }

  addExtensionsByIds(ids: string[]) {
    this.slideService.forceUpdate()
    this.ctrlStage.addExtensionsByIds(ids)
  }

  deleteExtensionsByIds(ids: string[]) {
    this.ctrlStage.deleteExtensionsByIds(ids)
  }
}
