import type { SlotComponent, ModelSlotHandle, StageSlotType, UtilSlotHandle } from '../../core/stage/slots'
import type { ComponentDescriptor } from '../../core/registry/ComponentDescriptor'
import type { CtrlStage } from '../../core/stage/CtrlStage'
import type { BaseModel } from '../../model/BaseModel'
import type { ElementModel } from '../../model/ElementModel'
import type { Point, Size } from '../../model/PositionInfo'
import type { SaveRecord } from '../../model/SaveRecord'
import type { CursorManager } from '../base/CursorManager'
import type { Event } from '../base/Emitter'
import type { ServiceId } from '../di/container'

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

/** What hosts hear as "slide.goto". `type` is there only when the step stayed on the slide. */
export interface SlideGotoEvent {
  slideIndex: number
  /** The id in the courseware file. */
  slideId: string
  type?: 'next' | 'prev'
}

export interface NewSlideOptions {
  /** Position after which the slide is inserted. */
  index?: number
  /** Makes the hidden slide, in which elements are previewed. */
  isHiddenSlide?: boolean
  [field: string]: unknown
}

export interface SlideTheme {
  themeId?: number
  color?: string
  source?: string
  [field: string]: unknown
}

/**
 * The board: its slides, the current one, the stage's size and what belongs to no single slide. Slide ids are model
 * ids unless a name says "data" or "save info", which are the ids of the courseware file.
 */
export interface IStageService {
  readonly ctrlStage: CtrlStage
  readonly cursorManager: CursorManager
  /** While true, resizing, zooming and turning bring the slide back to the middle. */
  needCenterSlideAfterResize: boolean
  updateCenterSlideAttribute(isCentered: boolean): void

  registerStageMount: Event<void>
  triggerStageMount(): void
  registerStartDisplay: Event<void>
  triggerStartDisplay(): void
  onInitDataUpdate: Event<void>
  onHideExitDisplay: Event<{ isShow: boolean }>
  setShowDisplayBtn(value: { isShow: boolean }): void
  onReset: Event<void>
  onElementFullscreenChange: Event<boolean>
  emitElementFullscreenChange(isFullscreen: boolean): void
  onUpdateSelectedPage: Event<string[]>
  onPreviewElementChange: Event<boolean>
  onPageResourceLoaded: Event<number>
  handlePageResourceLoaded(): void
  onHiddenSlideStateChanged: Event<boolean>
  beforeSlideSwitch: Event<BeforeSwitchEvent>
  onSlideSwitch: Event<SlideSwitchEvent>
  onSlideNumChange: Event<void>
  onSlideRotate: Event<void>
  onResize: Event<Size>

  getSlideIds(): string[]
  indexOfSlide(slideId: string): number
  getCurrSlideIndex(): number
  /** Undefined while the board has no slide at the current index. */
  getCurrSlideId(): string
  getCurrSlideDataId(): string
  getSlideDataIdByIndex(index: number): string
  getSlideSaveInfoIdById(slideId: string): string
  getSlideIdBySaveInfoId(saveInfoId: string): string
  getSlideModelJsonById(slideIds: string[]): SaveRecord[]

  jumpSlide(index: number): void
  prevSlide(): void
  nextSlide(): void
  jumpSlideById(slideId: string): void
  jumpSlideByDataId(saveInfoId: string): void
  /** Plays the next animation step, or goes on to the next slide when none is left. */
  next(emit?: boolean): Promise<boolean | undefined>
  prev(emit?: boolean): Promise<boolean | undefined>

  createSlideSaveInfo(options?: NewSlideOptions): Promise<SaveRecord | undefined>
  generateBackground(source?: unknown, color?: string): Promise<{ background: SaveRecord; themeId?: number }>
  createEmptySlide(saveInfoId: string): Promise<string | undefined>
  addSlide(options?: NewSlideOptions): Promise<string | undefined>
  addSlideAndGoto(options?: NewSlideOptions): Promise<string | undefined>
  insertSlides(slideInfos: SaveRecord[], index?: number): string[]
  deleteSlides(slideIds: string[]): void
  adjustSlideOrder(slideIds: string[]): void
  applyTheme(theme?: SlideTheme): Promise<void>
  reset(stageData: SaveRecord): void
  updateSelectedPage(slideIds: string[]): void

  getSize(): Size
  /** Takes effect 100 ms after the last call. */
  resize(size: Size): void
  resizeImmediately(size: Size): void
  getOffset(): Point
  getSlideScrollOffset(): Point
  setSlideScrollOffset(offset: Partial<Point>): void
  getSlideSize(): Size
  getSlideOriginSize(): Size
  setSlideSize(size: Size): void
  /** In degrees. */
  getSlideRotation(slideId?: string): number
  setSlideRotation(degrees: number): void

  getStageRef(): HTMLElement | null | undefined
  getCrossSlideRef(): HTMLElement | null | undefined
  getSlideContainerRef(): HTMLElement | null | undefined

  setBackgroundMode(isBackgroundMode: boolean): void
  getBackgroundMode(): boolean
  enableShortcuts(): void
  disableShortcuts(): void

  getHiddenSlide(): SaveRecord | undefined
  getHiddenSlideState(): boolean
  setHiddenSlideState(isShown: boolean): void
  previewElementInHiddenSlide(elementData: SaveRecord | SaveRecord[], index?: number): void
  setCenterPosition(elementData: SaveRecord): void
  clearHiddenSlide(): void

  getStageElementsExtension(): BaseModel | undefined
  getStageElementIds(): string[]
  getStageElements(): ElementModel[]
  isStageElement(id: string): boolean
  addStageElements(elementData: SaveRecord[], select?: boolean): string[]
  deleteStageElementsById(ids: string[]): void
  getExtensionIds(): string[]
  getExtensions(): ElementModel[]
  addExtensions(extensionData: SaveRecord[]): string[]
  addExtensionsByIds(ids: string[]): void
  deleteExtensionsByIds(ids: string[]): void

  addUtilSlot(component: SlotComponent, props: object, type?: `${StageSlotType}`): UtilSlotHandle
  addSlot(slotId: string, initData: SaveRecord, component: ComponentDescriptor): ModelSlotHandle
  tryToExitFullscreen(): Promise<unknown>
}
export const IStageService: ServiceId<IStageService> = Symbol('IStageService')
