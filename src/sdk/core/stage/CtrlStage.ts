import { getDomOffset } from '../../kernel/base/getDomOffset'
import { Emitter, type Listener } from '../../kernel/base/Emitter'
import { orvuDepsContainer } from '../../kernel/di/container'
import { IInitDataService } from '../../kernel/ids/IInitDataService'
import { IModelService } from '../../kernel/ids/IModelService'
import { IRefContainer } from '../../kernel/ids/IRefContainer'
import type { BaseModel } from '../../model/BaseModel'
import type { Point, Size } from '../../kernel/base/PositionInfo'
import type { SaveRecord } from '../../kernel/base/SaveRecord'
import type { ComponentDescriptor } from '../../kernel/ids/ComponentDescriptor'
import { SlotManager } from './SlotManager'
import type { ModelSlot, ModelSlotHandle, SlotComponent, UtilSlot, UtilSlotHandle } from '../../kernel/ids/slots'
import type { StageData, ThemeForBoard } from './StageData'
import { UtilSlotManager } from './UtilSlotManager'

/** A jump is about to change the current index. */
export interface BeforeSwitchEvent {
  currIdx: number
  nextIdx: number
}

/** Model ids of the slide shown now and of the one before it. */
export interface SlideSwitchEvent {
  curSlideId: string
  beforeSlideId: string
}

export interface StageEvents {
  BEFORE_SWITCH: BeforeSwitchEvent
  SLIDE_SWITCH: SlideSwitchEvent
  RESIZE: Size
  INIT_DATA_UPDATE: void
  SLIDE_NUM_CHANGE: void
  SLIDE_ROTATE: void
}

type RefKey = 'stageRefId' | 'crossSlideRefId' | 'slideContainerRefId'

/** Changes the stage and tells who listens: which slides there are, which one shows, how large all is. */
export class CtrlStage {
  private utilSlot: UtilSlotManager
  private slot: SlotManager
  /**
   * The slide last told to listeners, empty until there has been one.
   */
  private lastSlideId = ''
  /** Set while the slide that was asked for last is being read. False when another one is asked for meanwhile. */
  turn?: Promise<boolean>
  private events: { [Name in keyof StageEvents]: Emitter<StageEvents[Name]> } = {
    BEFORE_SWITCH: new Emitter(),
    SLIDE_SWITCH: new Emitter(),
    RESIZE: new Emitter(),
    INIT_DATA_UPDATE: new Emitter(),
    SLIDE_NUM_CHANGE: new Emitter(),
    SLIDE_ROTATE: new Emitter(),
  }

  constructor(private data: StageData) {
    this.utilSlot = new UtilSlotManager(data)
    this.slot = new SlotManager(data)
    // Called before the subscriptions to note the slide the stage starts with. As no slide came
    // before it, no event is fired.
    this.noteCurrentSlide()
    data.onStateChange(() => this.noteCurrentSlide())
    data.onInitDataUpdate(() => {
      // Fired ahead of the slide check, so listeners hear of the new board before they hear of a
      // switch within it.
      this.events.INIT_DATA_UPDATE.fire()
      this.noteCurrentSlide()
    })
  }

  /** Also a changed list of slides may bring another one under the current index. */
  private noteCurrentSlide() {
    const curSlideId = this.getCurrSlideId()
    // With no current slide the last id is kept. If slide-1 was shown, the board is emptied and a
    // is shown next, the switch is told as one from slide-1 to a.
    if (!curSlideId || curSlideId === this.lastSlideId) return
    const beforeSlideId = this.lastSlideId
    // Stored before firing, so that a listener which changes the data in turn doesn't set off the
    // same switch again.
    this.lastSlideId = curSlideId
    if (beforeSlideId) this.events.SLIDE_SWITCH.fire({ curSlideId, beforeSlideId })
  }

  getStageRef(): HTMLElement | null | undefined {
    return this.getRef('stageRefId')
  }

  getCrossSlideRef(): HTMLElement | null | undefined {
    return this.getRef('crossSlideRefId')
  }

  getSlideContainerRef(): HTMLElement | null | undefined {
    return this.getRef('slideContainerRefId')
  }

  private getRef(key: RefKey) {
    // The data holds only the id of a ref. The result is empty as long as no ref is known under it
    // or the ref holds no node.
    return orvuDepsContainer.get(IRefContainer).getRef(this.data.get(key))?.current
  }

  setThemeForBoard(themeId: number, themeBrush: SaveRecord) {
    this.data.set('themeForBoard', { _type: 'Theme', themeId, themeBrush })
  }

  getThemeForBoard(): ThemeForBoard | undefined {
    return this.data.get('themeForBoard')
  }

  getSlideRotation(slideId = this.getCurrSlideId()): number {
    // 0 stands for a slide that was never turned and for a stage without a current slide.
    return (slideId && this.data.getIn('slidesRotation')[slideId]) || 0
  }

  setSlideRotation(degrees: number, slideId = this.getCurrSlideId()) {
    // A new object is written, so the stored one isn't altered in place.
    if (slideId) this.data.set('slidesRotation', { ...this.data.getIn('slidesRotation'), [slideId]: degrees })
    this.events.SLIDE_ROTATE.fire()
  }

  changeSlide(index: number) {
    const currIdx = this.getCurrSlideIndex()
    // Clamped to the list: with five slides, 9 becomes 4 and -5 becomes 0.
    const nextIdx = index < 0 ? 0 : Math.min(index, this.slideIds.length - 1)
    // Any earlier wait ends here, before the comparison below. A jump to the slide already shown
    // thus calls off a pending one, whose read then finds another awaited id and changes nothing.
    this.awaitSlide(undefined)
    this.turn = undefined
    if (nextIdx === currIdx) return
    const nextId = this.slideIds[nextIdx]
    if (orvuDepsContainer.get(IInitDataService).isStandIn(nextId)) this.turn = this.changeWhenRead(nextId)
    else this.showSlide(currIdx, nextIdx)
  }

  private showSlide(currIdx: number, nextIdx: number) {
    // Listeners still find the old index here; SLIDE_SWITCH follows from setting the new one.
    this.events.BEFORE_SWITCH.fire({ currIdx, nextIdx })
    this.data.set('currSlideIndex', nextIdx)
  }

  /** Everybody who follows the stage finds the slide complete. One that can't be had shows why. */
  private async changeWhenRead(slideId: string): Promise<boolean> {
    this.awaitSlide(slideId)
    // The pause also lets `changeSlide` store this promise in `turn` before the code below clears
    // it.
    await orvuDepsContainer.get(IInitDataService).readStandIn(slideId)
    // Looked up again because the list may have changed during the read. A slide that has left it
    // gives -1 and isn't shown.
    const index = this.slideIds.indexOf(slideId)
    if (this.awaitedSlideId !== slideId || index < 0) return false
    // Cleared before the switch, so its listeners no longer see a slide being waited for.
    this.awaitSlide(undefined)
    this.turn = undefined
    this.showSlide(this.getCurrSlideIndex(), index)
    return true
  }

  private awaitSlide(slideId: string | undefined) {
    // Skips the write when nothing changes, as in a plain jump with no wait pending.
    if (slideId !== this.awaitedSlideId) this.data.set('awaitedSlideId', slideId, { UNSAFE_STATE_REVERSIBLE: false })
  }

  private get awaitedSlideId(): string | undefined {
    return this.data.getIn('awaitedSlideId')
  }

  /** Of the slide that the stage turns to as soon as it has been read. */
  getAwaitedIndex(): number | undefined {
    const { awaitedSlideId } = this
    // Undefined when no slide is awaited, -1 when the awaited one is no longer in the list.
    return awaitedSlideId === undefined ? undefined : this.slideIds.indexOf(awaitedSlideId)
  }

  replaceSlide(slideId: string, newId: string) {
    // The new id takes the old one's place; an unknown `slideId` leaves the order as it was.
    const slides = this.slideIds.map((id) => (id === slideId ? newId : id))
    this.data.set('slides', slides, { UNSAFE_STATE_REVERSIBLE: false })
  }

  /** Slides that aren't given leave the stage. */
  adjustSlideOrder(ids: readonly string[]) {
    const present = new Set(this.slideIds)
    this.data.set(
      'slides',
      ids.filter((id) => present.has(id)),
    )
  }

  getSize(): Size {
    return this.data.get('size')
  }

  resize(size: Size) {
    // Stored first, so that a listener calling `getSize` gets the new size.
    this.data.set('size', size)
    this.events.RESIZE.fire(size)
  }

  onResize(listener: Listener<Size>) {
    return this.events.RESIZE.event(listener)
  }

  /** Of the scrolling box from the corner of the document's body. */
  getOffset(): Point {
    const stage = this.getStageRef()
    return stage ? getDomOffset(stage) : { x: 0, y: 0 }
  }

  getSlideScrollOffset(): Point {
    const stage = this.getStageRef()
    return { x: stage?.scrollLeft ?? 0, y: stage?.scrollTop ?? 0 }
  }

  setSlideScrollOffset({ x, y }: Partial<Point>) {
    const stage = this.getStageRef()
    if (!stage) return
    // The type is tested rather than the value, because 0 is a valid position. An axis that isn't
    // given keeps its place.
    if (typeof x === 'number') stage.scrollLeft = x
    if (typeof y === 'number') stage.scrollTop = y
  }

  jumpSlide(index: number) {
    this.changeSlide(index)
  }

  beforeSlideSwitch(listener: Listener<BeforeSwitchEvent>) {
    return this.events.BEFORE_SWITCH.event(listener)
  }

  onSlideSwitch(listener: Listener<SlideSwitchEvent>) {
    return this.events.SLIDE_SWITCH.event(listener)
  }

  onSlideRotate(listener: Listener<void>) {
    return this.events.SLIDE_ROTATE.event(listener)
  }

  onSlideNumChange(listener: Listener<void>) {
    return this.events.SLIDE_NUM_CHANGE.event(listener)
  }

  onInitDataUpdate(listener: Listener<void>) {
    return this.events.INIT_DATA_UPDATE.event(listener)
  }

  getCurrSlideIndex(): number {
    return this.data.get('currSlideIndex')
  }

  getCurrSlideId(): string | undefined {
    return this.slideIds[this.getCurrSlideIndex()]
  }

  getSlideIds(): string[] {
    return this.data.get('slides')
  }

  private get slideIds(): readonly string[] {
    return this.data.getIn('slides')
  }

  addUtilSlot(component: SlotComponent, props?: object, type?: string): UtilSlotHandle {
    return this.utilSlot.addUtilSlot(component, props, type)
  }

  getSlots(): UtilSlot[] {
    return this.utilSlot.getSlots()
  }

  addSlot(slotId: string, initData: SaveRecord, component: ComponentDescriptor): ModelSlotHandle {
    return this.slot.addUtilSlot({ slotId, initData, component })
  }

  getAllSlots(): ModelSlot[] {
    return this.slot.getAllSlots()
  }

  getSlideSize(): Size {
    // A width or height that is missing or 0 falls back to its default, each on its own.
    return { width: this.data.get('slideWidth') || 1280, height: this.data.get('slideHeight') || 720 }
  }

  setSlideSize({ width, height }: Size) {
    this.data.set('slideWidth', width)
    this.data.set('slideHeight', height)
  }

  getSlideModelJsonById(ids: readonly string[]): SaveRecord[] {
    const models = orvuDepsContainer.get(IModelService)
    // Each id must have a model, otherwise reading `data` throws and the whole call fails.
    return ids.map((id) => models.getModelSync<BaseModel>(id)!.data.getData())
  }

  /** The current index stays as it is, even past the end. */
  deleteSlides(ids: readonly string[]) {
    if (ids.length === 0) return
    this.data.set(
      'slides',
      this.slideIds.filter((id) => !ids.includes(id)),
    )
    // Fires after the list is set, so a switch caused by the deletion is heard first. It also
    // fires when none of the ids was in the list.
    this.events.SLIDE_NUM_CHANGE.fire()
  }

  /** Inserts after the slide at `index`. An index outside the list inserts nothing. */
  insertSlides(ids: string[], index: number): string[] {
    if (ids.length > 0 && index >= 0 && index < this.slideIds.length) {
      // With index 1 in a list of five, the new slides start at index 2. The current index isn't
      // moved, so inserting before the current slide brings another one under it.
      this.data.set('slides', [...this.slideIds.slice(0, index + 1), ...ids, ...this.slideIds.slice(index + 1)])
      this.events.SLIDE_NUM_CHANGE.fire()
    }
    // The ids come back even when none was inserted, so the result doesn't tell whether it worked.
    return ids
  }

  /** Takes over the board of a document. */
  reset(boardData: SaveRecord) {
    const slideCount = boardData.slides?.length ?? 0
    // An empty board leaves -1 behind, with which the next one would show no slide.
    const currSlideIndex = slideCount === 0 ? -1 : Math.min(Math.max(this.getCurrSlideIndex(), 0), slideCount - 1)
    // A board without these must not take over what the one before had.
    const ownOfBoard = { themeForBoard: undefined, _unknownFields: undefined, awaitedSlideId: undefined }
    // The board's own fields come last and win over the cleared ones. With index 4 current and two
    // slides arriving, the index becomes 1 unless the board brings its own.
    this.data.update({ currSlideIndex, ...ownOfBoard, ...boardData }, true)
  }

  setBackgroundMode(isOn: boolean) {
    this.data.set('isBackgroundMode', isOn)
  }

  getBackgroundMode(): boolean {
    return this.data.get('isBackgroundMode')
  }

  getHiddenSlideState(): boolean {
    return this.data.get('isShowHiddenSlide')
  }

  setHiddenSlideState(isShown: boolean) {
    this.data.set('isShowHiddenSlide', isShown)
  }

  enableShortcuts() {
    this.data.set('enableShortcuts', true)
  }

  disableShortcuts() {
    this.data.set('enableShortcuts', false)
  }

  getExtensionIds(): string[] {
    // A board may have no such field, so callers get an empty list instead.
    return this.data.get('extensions') ?? []
  }

  addExtensionsByIds(ids: readonly string[]) {
    // Ids already listed keep their place and aren't entered twice.
    this.data.set('extensions', [...new Set([...this.getExtensionIds(), ...ids])])
  }

  deleteExtensionsByIds(ids: readonly string[]) {
    this.data.set(
      'extensions',
      this.getExtensionIds().filter((id) => !ids.includes(id)),
    )
  }
}
