/*
 * Works on the slide shown on the stage, or on one named by id: its zoom, size, place, elements,
 * note and slots. A call usually resolves the id, looks up the model and hands the work to its
 * ctrlSlide; what is kept here is the display width, the zoom mode and the limits on zooming.
 * Stage resizes and slide switches come in through the constructor's listeners and refit the slide
 * while the mode is auto. Changes go out through emitters whose event sides are public. Of the
 * methods here insertPicture alone opens a step to undo, so other edits count on their caller for
 * that.
 */
import { isEqual } from 'lodash-es'
import { ZOOM_BASE_WIDTH } from '../../core/slide/SlideData'
import type { SlideModel } from '../../core/slide/SlideModel'
import { Emitter } from '../../kernel/base/Emitter'
import type { Point, Size } from '../../kernel/base/PositionInfo'
import type { SaveRecord } from '../../kernel/base/SaveRecord'
import { inject, injectable, orvuDepsContainer } from '../../kernel/di/container'
import { serviceAccessor } from '../../kernel/di/serviceAccessor'
import type { ComponentDescriptor } from '../../kernel/ids/ComponentDescriptor'
import { IComponentService } from '../../kernel/ids/IComponentService'
import { IConfigService } from '../../kernel/ids/IConfigService'
import { IHistoryService } from '../../kernel/ids/IHistoryService'
import { IInitDataService } from '../../kernel/ids/IInitDataService'
import { ILogService, LoggerName, type Logger } from '../../kernel/ids/ILogService'
import { IModelService } from '../../kernel/ids/IModelService'
import {
  SlideZoomRatio,
  type DeletionOptions,
  type ISlideService,
  type SlideEditablePropertyKey,
  type SlidePropertyChange,
  type SlideSlotType,
} from '../../kernel/ids/ISlideService'
import { IStageService } from '../../kernel/ids/IStageService'
import type { SlotComponent } from '../../kernel/ids/slots'
import { feMonitor } from '../../kernel/monitor/feMonitor'
import { getEventPointPage } from '../../kernel/utils/eventPoints'
import { rotatePoint } from '../../kernel/utils/rotation'
import { backgroundCreator } from '../../model/brushes'
import { recordStep } from '../history/recordStep'
import { createModels } from '../stage/createSlideModel'

/**
 * Taken off on both sides of an axis: a stage 1000 wide leaves 940 for the slide.
 */
const EDIT_PADDING = 30
/**
 * Zoom 0.25. Fitting in edit mode goes no lower, even where the slide is then larger than the
 * stage has room for.
 */
const LEAST_EDIT_WIDTH = 0.25 * ZOOM_BASE_WIDTH

/** The selection, element and group services take this one at construction, so they are looked up when needed. */
@injectable()
export class SlideService implements ISlideService {
  /**
   * One width for the whole service, not one per slide. The zoom is this over ZOOM_BASE_WIDTH, so
   * it starts at 1.
   */
  displayWidth = ZOOM_BASE_WIDTH
  /**
   * In auto the width follows the stage; in manual a resize or a switch of slides leaves it as it
   * was set.
   */
  slideZoomMode: 'auto' | 'manual' = 'auto'
  /**
   * Read once at construction, together with the padding that depends on it.
   */
  private editMode: boolean
  /** Kept free on each side of a slide that fits itself to the stage. */
  private slidePadding: number
  /**
   * Minus infinity sets no limit, since Math.max then gives back the ratio that was asked for.
   */
  private minZoomRatio = -Infinity
  /**
   * Guards setSlideZoom alone: refitting after a resize or a switch of slides goes on while this
   * is false.
   */
  private slideZoomAble = true
  private logger: Logger

  /**
   * Nothing in this class fires it; being public, it can be fired by whoever holds the service.
   */
  touchSlideRatioChanged = new Emitter<boolean>()
  private slideMount = new Emitter<string>()
  private slideZoomChange = new Emitter<string>()
  private slideSizeChange = new Emitter<string>()
  private beforeElementsDeleted = new Emitter<string[]>()
  private elementsDeleted = new Emitter<string[]>()
  private elementsAdded = new Emitter<string[]>()
  private elementsOrderChanged = new Emitter<{ elementIds: string[]; isToTop: boolean }>()
  private slidePositionChange = new Emitter<Point>()
  private slideElementsRendered = new Emitter<string[]>()
  private slideMouseDown = new Emitter<MouseEvent>()

  /**
   * Fields are initialised from top to bottom, so these have to stay below the emitters they read.
   */
  registerSlideMount = this.slideMount.event
  onSlideZoomChange = this.slideZoomChange.event
  onSlideSizeChange = this.slideSizeChange.event
  onBeforeElementsDeleted = this.beforeElementsDeleted.event
  onElementsDeleted = this.elementsDeleted.event
  onElementsAdded = this.elementsAdded.event
  onElementsOrderChanged = this.elementsOrderChanged.event
  afterTouchSlideRatioChanged = this.touchSlideRatioChanged.event
  onSlidePositionChange = this.slidePositionChange.event
  onSlideElementsRendered = this.slideElementsRendered.event
  onSlideMouseDown = this.slideMouseDown.event

  constructor(
    @inject(IModelService) private modelService: IModelService,
    @inject(IStageService) private stageService: IStageService,
    @inject(IConfigService) configService: IConfigService,
    @inject(ILogService) logService: ILogService,
    @inject(IComponentService) private componentService: IComponentService,
    // Steps are recorded through `recordStep`, which asks for the history itself.
    @inject(IHistoryService) _historyService: IHistoryService,
  ) {
    this.logger = logService.getLogger(LoggerName.SLIDE)
    this.editMode = configService.isEditMode()
    this.slidePadding = this.editMode ? EDIT_PADDING : 0
    stageService.onResize((stageSize) => {
      if (this.slideZoomMode === 'auto') this.changeDisplayWidth(this.calDisplayWidth(stageSize))
    })
    stageService.onSlideSwitch(() => this.fitNextSlide())
  }

  /** Throws for an id that has neither a model nor data to make one from. */
  private findSlide(slideId?: string | null) {
    return this.modelService.getModelSync<SlideModel>(this.slideIdOf(slideId), 'Slide')
  }

  /**
   * An empty id counts as none. On an empty board the result can be empty too, which
   * updateSlideDisplayWidth and getAspectRatio test before they look for a model.
   */
  private slideIdOf(slideId?: string | null) {
    return slideId || this.stageService.getCurrSlideId()
  }

  /**
   * The exclamation mark only quiets the type checker: if the lookup gives nothing, reading
   * ctrlSlide throws.
   */
  getCtrlSlide(slideId?: string) {
    return this.modelService.getModelSync<SlideModel>(this.slideIdOf(slideId))!.ctrlSlide
  }

  triggerSlideMount() {
    this.slideMount.fire('')
  }

  /**
   * An arrow function in a field, so it can be handed over as a listener and still find its
   * emitter.
   */
  triggerSlideMouseDown = (event: MouseEvent) => this.slideMouseDown.fire(event)

  handleSlideElementsRendered(elementIds: string[]) {
    this.slideElementsRendered.fire(elementIds)
  }

  // Zoom

  /** Of a slide that is as large as the stage allows. */
  calDisplayWidth({ width, height }: Size, slideId?: string) {
    const ratio = this.getAspectRatio(slideId)
    const availableWidth = width - 2 * this.slidePadding
    const availableHeight = height - 2 * this.slidePadding
    // The width decides when the free area is no wider in shape than the slide, otherwise the
    // height does. For a 16:9 slide and 940 by 440 free, 2.14 is more than 1.78, so the width is
    // 440 * 16 / 9, about 782.
    const fitted = availableWidth / availableHeight <= ratio ? availableWidth : availableHeight * ratio
    // A stage smaller than its padding leaves less than nothing; the lower bound keeps the width
    // from turning negative.
    return Math.max(fitted, this.editMode ? LEAST_EDIT_WIDTH : 0)
  }

  /** A slide that isn't the current one shows beside it for as long as the page turns. */
  getDisplayWidth(slideId: string) {
    const isCurrent = slideId === this.stageService.getCurrSlideId()
    // A width set by hand holds for the neighbour as well. In auto mode the neighbour gets a fit
    // of its own, and displayWidth stays that of the current slide.
    if (isCurrent || this.slideZoomMode !== 'auto') return this.displayWidth
    return this.calDisplayWidth(this.stageService.getSize(), slideId)
  }

  /**
   * Writes the width without telling anyone; changeDisplayWidth adds the event.
   */
  updateSlideDisplayWidth(width: number, slideId?: string) {
    this.displayWidth = width
    // An empty board keeps the width for the slides to come.
    if (this.slideIdOf(slideId)) this.findSlide(slideId)?.ctrlSlide.setDisplayWidth(width)
  }

  /**
   * An unchanged width neither writes the model nor fires, unless forced. The event carries the
   * zoom as text with two decimals: 1.256 times the base width is told as 1.26.
   */
  private changeDisplayWidth(width: number, force = false) {
    if (width === this.displayWidth && !force) return
    this.updateSlideDisplayWidth(width)
    this.slideZoomChange.fire((width / ZOOM_BASE_WIDTH).toFixed(2))
  }

  /** Slides may differ in shape. Going to another one is no zooming, so nobody is told. */
  private fitNextSlide() {
    const id = this.stageService.getCurrSlideId()
    // One that isn't read yet is fitted when it is drawn.
    const isRead = this.modelService.isModelExist(id) || orvuDepsContainer.get(IInitDataService).get(id)
    // This has to come before the fitting, which looks the slide up for its aspect ratio and would
    // throw for an id without model or data.
    if (this.slideZoomMode !== 'auto' || !isRead) return
    const width = this.calDisplayWidth(this.stageService.getSize())
    if (width !== this.displayWidth) this.updateSlideDisplayWidth(width)
  }

  /**
   * The ratio is relative to ZOOM_BASE_WIDTH. With a least ratio of 0.5, asking for 0.3 gives half
   * the base width in manual mode.
   */
  setSlideZoom(ratio: number, force = false) {
    if (!this.slideZoomAble) return
    // With a least ratio there is no fitting to the stage either: it may ask for less.
    const allowed = Math.max(ratio, this.minZoomRatio)
    const isAuto = allowed === SlideZoomRatio.AUTO
    // The mode changes even if the width turns out the same and no event is fired, so it decides
    // how the next resize is met.
    this.slideZoomMode = isAuto ? 'auto' : 'manual'
    const width = isAuto ? this.calDisplayWidth(this.stageService.getSize()) : ZOOM_BASE_WIDTH * allowed
    this.changeDisplayWidth(width, force)
  }

  /**
   * Worked out from the width, so it holds in auto mode too, and it isn't rounded as in the event.
   */
  getSlideZoom() {
    return this.displayWidth / ZOOM_BASE_WIDTH
  }

  setSlideZoomAble(isAble: boolean) {
    this.slideZoomAble = isAble
  }

  /**
   * Takes hold at the next setSlideZoom; a zoom that is already lower stays until then.
   */
  setMinSlideZoomRatio(ratio: number) {
    this.minZoomRatio = ratio
  }

  removeSlidePadding() {
    // First, because the fit on the next line reads the padding.
    this.slidePadding = 0
    this.setSlideZoom(SlideZoomRatio.AUTO)
  }

  // Size, place and the way between slide and page

  getSize(slideId?: string) {
    // A slide whose model could not be made has no size; who may meet that looks.
    return this.findSlide(slideId)?.ctrlSlide.getSlideSize() as Size
  }

  /**
   * The size as drawn: a slide 1280 wide at scale 0.5 takes 640 in the page.
   */
  getScaleSize(slideId?: string) {
    return this.getSizeInPage(this.getSize(slideId), slideId)
  }

  setSize(size: Size, slideId?: string | null) {
    // Resolved once, so that the model, the elements and the event all mean the same slide.
    const id = this.slideIdOf(slideId)
    this.findSlide(id)?.ctrlSlide.setSlideSize(size)
    // The slide has its new size by the time its elements are placed, and listeners hear of it
    // after both.
    serviceAccessor.elementService.updateElementPosOnSlideResize(undefined, id)
    this.slideSizeChange.fire(id)
  }

  /**
   * Without a model the answer is false, as in hasIndependentBackground, so false alone doesn't
   * prove that the slide exists.
   */
  isKeepIndependentSize(slideId?: string | null) {
    return this.findSlide(slideId)?.ctrlSlide.isKeepIndependentSize() ?? false
  }

  /**
   * Gives a ratio of zero as it is, while the conversions below count it as 1.
   */
  getScaleRatio(slideId?: string) {
    return this.findSlide(slideId)!.ctrlSlide.getScaleRatio()
  }

  getAspectRatio(slideId?: string) {
    if (!this.slideIdOf(slideId)) {
      // An empty board is drawn as its first slide will be.
      const { width, height } = this.stageService.getSlideOriginSize()
      return width / height
    }
    // The lookup stays outside the try, so an unknown id still throws. A missing model or a
    // failing ratio is reported instead, and the slide is taken as square so that fitting can go
    // on.
    const slide = this.findSlide(slideId)
    try {
      return slide!.ctrlSlide.getAspectRatio()
    } catch (error) {
      feMonitor.pushError({ module: 'slide_getAspectRatio_error', detail: error })
      return 1
    }
  }

  /** Of the slide's top left corner in the page. */
  getSlidePosition(slideId?: string) {
    return this.findSlide(slideId)!.ctrlSlide.getSlidePosition()
  }

  setSlidePosition(position: Point, slideId?: string | null) {
    const { ctrlSlide } = this.findSlide(slideId)!
    // Compared by value: a new object with the same x and y is no move, and listeners aren't told.
    if (isEqual(ctrlSlide.getSlidePosition(), position)) return
    ctrlSlide.setSlidePosition(position)
    this.slidePositionChange.fire(position)
  }

  /**
   * Adds the scroll offset, takes off the slide's corner and divides by the scale; the stage's
   * rotation is dealt with last. With no scrolling, the corner at 100 and a scale of 0.5, page x
   * 340 becomes 480 before turning.
   */
  getPointInSlide({ x, y }: Point, slideId?: string) {
    const slide = this.findSlide(slideId)
    if (!slide) throw new Error('cant find slide model')
    const corner = slide.ctrlSlide.getSlidePosition()
    const scrolled = this.stageService.getSlideScrollOffset()
    // Dividing by a scale of zero would give Infinity or NaN, so it counts as 1.
    const scale = slide.ctrlSlide.getScaleRatio() || 1
    const { width, height } = slide.ctrlSlide.getSlideSize()
    const point = { x: toTenth((x + scrolled.x - corner.x) / scale), y: toTenth((y + scrolled.y - corner.y) / scale) }
    const center = { x: width / 2, y: height / 2 }
    // Turning comes after the rounding to tenths, so on a rotated stage the result can have more
    // decimals.
    return rotatePoint(point, this.stageService.getSlideRotation(), center, 'counterclockwise')
  }

  /**
   * No id is passed on, so the point is in units of the current slide.
   */
  getEventPointInSlide(event: MouseEvent | TouchEvent) {
    return this.getPointInSlide(getEventPointPage(event))
  }

  /**
   * A length needs no corner, scroll offset or rotation, just the scale: 40 in the page at scale
   * 0.5 is 80 in the slide. Unlike a point it isn't rounded.
   */
  getSizeInSlide({ width, height }: Size, slideId?: string) {
    const slide = this.findSlide(slideId)
    if (!slide) throw new Error('cant find slide model')
    const scale = slide.ctrlSlide.getScaleRatio() || 1
    return { width: width / scale, height: height / scale }
  }

  /** No way back from `getPointInSlide`: it leaves scrolling aside and turns about the middle of the stage. */
  getPointInPage({ x, y }: Point, slideId?: string) {
    const { ctrlSlide } = this.slideInPage(slideId)
    const corner = ctrlSlide.getSlidePosition()
    const scale = ctrlSlide.getScaleRatio() || 1
    const stage = this.stageService.getSize()
    // Slide x 480 at scale 0.5, with the corner at 100, lands on 340 before turning.
    const point = { x: x * scale + corner.x, y: y * scale + corner.y }
    return rotatePoint(point, this.stageService.getSlideRotation(), { x: stage.width / 2, y: stage.height / 2 })
  }

  getSizeInPage({ width, height }: Size, slideId?: string) {
    const scale = this.slideInPage(slideId).ctrlSlide.getScaleRatio() || 1
    return { width: width * scale, height: height * scale }
  }

  /**
   * For callers that can't go on without a model: a missing one becomes an error that names the
   * id. The slot methods catch it in withSlide.
   */
  private slideInPage(slideId?: string) {
    const slide = this.findSlide(slideId)
    if (!slide) throw new Error(`cant find slide model, id: ${this.slideIdOf(slideId)}`)
    return slide
  }

  // Elements

  getElementIds(slideId?: string) {
    // Stage elements belong to no single slide, so their ids are added whichever slide is asked
    // for, and hasElementInSlide is true for them on any slide. Without a model they are all that
    // is left.
    const ownIds = this.findSlide(slideId)?.ctrlSlide.getElementIds() ?? []
    return [...ownIds, ...this.stageService.getStageElementIds()]
  }

  hasElementInSlide(id: string, slideId?: string) {
    return this.getElementIds(slideId).includes(id)
  }

  isStageElement(id: string) {
    return this.stageService.isStageElement(id)
  }

  getAllElementsType(slideId?: string) {
    return serviceAccessor.elementService.getElementTypesByIds(this.getElementIds(slideId))
  }

  getElementSlideId(elementId: string) {
    const element = this.modelService.getModelSync(elementId)
    if (!element) throw new Error('cant find element model')
    return element.ctrlElement.getSlideId()
  }

  /**
   * Records pass admit, become models and are then put on the slide. With attach false the models
   * are made but join no slide, nothing is selected and no event is fired; addElementsByIds and
   * triggerElementsAdded can do that later.
   */
  addElements(elementData: SaveRecord[], slideId?: string, select = true, attach = true) {
    const id = this.slideIdOf(slideId)
    // A refused record comes back as undefined, and the empty array in its place makes flatMap
    // drop it. Of three records with one refused, two go on to createModels.
    const records = elementData.flatMap((record) => this.admit(record, id) ?? [])
    const elementIds = createModels(this.modelService, records, { slideId: id })
    if (attach) {
      // Attached before the event, so listeners find the elements on the slide.
      this.addElementsByIds(elementIds, id, select)
      this.triggerElementsAdded(elementIds)
    }
    return elementIds
  }

  triggerElementsAdded(ids: string[]) {
    this.elementsAdded.fire(ids)
  }

  /** An element type may complete what is added to a slide, or refuse it. */
  private admit(record: SaveRecord, slideId: string): SaveRecord | undefined {
    const hook = this.componentService.getComponentSync(record._type ?? '')?.entrance?.getCustomDataBeforeAdd
    if (!hook) return record
    const changes = hook(slideId, record)
    // The hook's values win over the record's own. An undefined answer refuses the record, while
    // an empty object admits it unchanged.
    return changes && { ...record, ...changes }
  }

  addElementsByIds(ids: string[], slideId?: string, select = false) {
    // An empty list stops here, so it neither writes to the slide nor replaces the selection.
    const slide = ids.length > 0 && this.findSlide(slideId)
    if (!slide) return
    slide.ctrlSlide.addElements(ids)
    if (select) serviceAccessor.selectionService.setSelectedElementIds(ids)
  }

  /** Locked elements stay, members of groups leave their group; both events name all ids. */
  deleteElements(ids: string[], slideId?: string, { disabledEvent = false, beforeTelling }: DeletionOptions = {}) {
    // A missing or empty list ends here, before either event.
    const slide = ids?.length > 0 && this.findSlide(slideId)
    if (!slide) return
    // Fired before the deletion starts, so listeners can still read the elements.
    if (!disabledEvent) this.beforeElementsDeleted.fire(ids)
    // The filter does the deleting as it goes: deleteElement is called for each id, and the ids it
    // accepts are then taken off the lists below.
    const removable = ids.filter((id) => serviceAccessor.elementService.deleteElement(id))
    // An unchanged list would still count as a step to undo.
    if (removable.length > 0) slide.ctrlSlide.deleteElements(removable)
    // The stage keeps its own list of ids, so taking them off the slide's list would not be
    // enough.
    this.stageService.deleteStageElementsById(removable.filter((id) => this.isStageElement(id)))
    // Runs once the lists are settled but before listeners hear of it, and also when the events
    // are disabled.
    beforeTelling?.()
    if (!disabledEvent) this.elementsDeleted.fire(ids)
  }

  hideElementsByIds(ids: string[], slideId?: string) {
    const { grouped, others } = this.byGroup(ids, slideId)
    serviceAccessor.groupService.hideGroupedElementsByIds(grouped)
    this.findSlide(slideId)?.ctrlSlide.hideElementsByIds(others)
  }

  showAllElements(slideId?: string) {
    const { groupService } = serviceAccessor
    this.findSlide(slideId)?.ctrlSlide.showAllElements()
    // What was hidden inside a group went through the group service, so it has to be shown the
    // same way.
    for (const id of this.getElementIds(slideId)) if (groupService.isGroup(id)) groupService.showAllGroupedElements(id)
  }

  changeElementOrder(ids: string[], step: number, slideId?: string | null) {
    const slide = this.findSlide(slideId)
    if (!slide) return
    // Stage elements are left out and keep their order; members of groups are moved by the group
    // service, the others by the slide.
    const { grouped, others } = this.byGroup(
      ids.filter((id) => !this.isStageElement(id)),
      slide.id,
    )
    if (grouped.length > 0) serviceAccessor.groupService.changeElementOrder(grouped, step)
    if (others.length > 0) slide.ctrlSlide.changeElementOrder(others, step)
    // Names the ids as given, stage elements included. A step of 1 is not to the top: isToTop is
    // true for Infinity alone.
    this.elementsOrderChanged.fire({ elementIds: ids, isToTop: step === Infinity })
  }

  /**
   * Order is kept, but the set drops repeated group members: for a, b, b with b in a group,
   * grouped is b once and others is a.
   */
  private byGroup(ids: string[], slideId?: string) {
    const grouped = new Set(ids.filter((id) => serviceAccessor.groupService.isGrouped(id, slideId)))
    return { grouped: [...grouped], others: ids.filter((id) => !grouped.has(id)) }
  }

  elementToTop(ids: string[], slideId?: string) {
    this.changeElementOrder(ids, Infinity, slideId)
  }

  elementToBottom(ids: string[], slideId?: string) {
    this.changeElementOrder(ids, -Infinity, slideId)
  }

  /** In the middle by default. The picture lands on the slide that is shown now, also when it takes its time. */
  async insertPicture(file: File, position?: Point, slideId?: string) {
    // Taken before the first await, since another slide may be the current one afterwards.
    const id = this.slideIdOf(slideId)
    const { dataOperator } = await this.componentService.getComponent('Picture')
    if (!dataOperator?.createPictureByFile) throw new Error('The component "Picture" makes no pictures from files.')
    const picture = await dataOperator.createPictureByFile(file)
    const { width, height } = this.getSize(id)
    // A picture 400 wide on a slide 1280 wide gets x 440.
    const place = position ?? { x: (width - picture.width) / 2, y: (height - picture.height) / 2 }
    // The picture is ready by now, so the step holds just the adding and runs without waiting.
    recordStep(() => void this.addElements([{ ...picture, x: place.x, y: place.y }], id))
  }

  forceUpdate() {
    this.findSlide()?.ctrlSlide.forceUpdate()
  }

  // Properties, note and extensions

  getEditableProperty(keys: `${SlideEditablePropertyKey}`[], slideId?: string | null) {
    const id = this.slideIdOf(slideId)
    // Spreading undefined adds nothing, so without a model the answer holds the id alone.
    return { slideId: id, ...this.findSlide(id)?.ctrlSlide.getEditableProperty(keys) }
  }

  setEditableProperty(changes: SlidePropertyChange[], slideId?: string | null) {
    this.findSlide(slideId)?.ctrlSlide.setEditableProperty(changes)
  }

  hasIndependentBackground(slideId?: string | null) {
    return this.findSlide(slideId)?.ctrlSlide.hasIndependentBackground() ?? false
  }

  createBackground(color?: string, source?: string) {
    return backgroundCreator(color, source)
  }

  getSlideIdInSaveInfo(slideId?: string) {
    return this.getCtrlSlide(slideId).getSlideIdInSaveInfo()
  }

  /**
   * Takes no id: a note is written to and read from the current slide.
   */
  setSlideNote(text: string) {
    this.findSlide()?.ctrlSlide.setSlideNote(text)
  }

  getSlideNote() {
    return this.findSlide()?.ctrlSlide.getSlideNote() ?? ''
  }

  getExtensions(slideId?: string | null) {
    const ids = this.findSlide(slideId)?.ctrlSlide.getExtensions() ?? []
    return ids.map((id) => this.modelService.getModelSync(id)!)
  }

  getExtensionsByType(type: string, slideId?: string) {
    return this.getExtensions(slideId).filter((extension) => extension.data.get('_type') === type)
  }

  /**
   * Unlike addElements, this asks no hook, selects nothing and fires no event.
   */
  addExtensions(extensionData: SaveRecord[], slideId?: string) {
    const id = this.slideIdOf(slideId)
    const ids = createModels(this.modelService, extensionData, { slideId: id })
    this.addExtensionsByIds(ids, id)
    return ids
  }

  addExtensionsByIds(ids: string[], slideId?: string) {
    if (ids.length > 0) this.findSlide(slideId)?.ctrlSlide.addExtensions(ids)
  }

  // Slots

  addUtilSlot(component: SlotComponent, props: object, slideId?: string, type?: `${SlideSlotType}`) {
    return this.withSlide(slideId, ({ ctrlSlide }) => ctrlSlide.addUtilSlot(component, props, type))
  }

  addSlot(slotId: string, initData: SaveRecord, component: ComponentDescriptor, slideId?: string) {
    return this.withSlide(slideId, ({ ctrlSlide }) => ctrlSlide.addSlot(slotId, initData, component))
  }

  /** A slot is an extra: a slide that can't be had must not stop the one who wanted to put something on it. */
  private withSlide<Result>(slideId: string | undefined, use: (slide: SlideModel) => Result) {
    try {
      // The callback runs inside the try as well, so an error from adding the slot itself is
      // logged too and the caller gets undefined.
      return use(this.slideInPage(slideId))
    } catch (error) {
      this.logger.error(error)
      return undefined
    }
  }
}

/**
 * 12.34 becomes 12.3. Halves go upwards, so -0.25 becomes -0.2.
 */
const toTenth = (value: number) => Math.round(value * 10) / 10
