import type { SlotComponent, ModelSlotHandle, StageSlotType, UtilSlotHandle } from './slots'
import type { ComponentDescriptor } from './ComponentDescriptor'
import type { BeforeSwitchEvent, CtrlStage, SlideSwitchEvent } from '../../core/stage/CtrlStage'
import type { StageElementsExtensionModel } from '../../core/stage-elements/StageElementsExtensionComponent'
import type { ElementModel } from '../../model/ElementModel'
import type { Point, Size } from '../base/PositionInfo'
import type { SaveRecord } from '../base/SaveRecord'
import type { CursorManager } from '../base/CursorManager'
import type { IDisposable } from '../base/Disposable'
import type { Event, Listener } from '../base/Emitter'
import type { ServiceId } from '../di/container'

export type { BeforeSwitchEvent, SlideSwitchEvent }

/** What hosts hear as "slide.goto". `type` is there only when the step stayed on the slide. */
export interface SlideGotoEvent {
  slideIndex: number
  /** The id in the courseware file. */
  slideId: string
  type?: 'next' | 'prev'
}

export interface NewSlideOptions {
  /** The slide is inserted after the one at this index; by default after the current one. */
  index?: number
  /** The board's slide size by default. */
  size?: Partial<Size>
  /** Address of a background picture. */
  source?: string
  /** Background colour; without one and without a picture the board's theme counts. */
  color?: string
  /** Records of the slide's extensions. */
  activity?: SaveRecord[]
  keepIndependentSize?: boolean
  /** Themes leave the slide's background alone. */
  _isBackgroundAlone?: boolean
  /** Makes the black slide in which elements are previewed. */
  isHiddenSlide?: boolean
}

export interface SlideTheme {
  themeId?: number
  themeColor?: string
  /** Addresses of the background pictures of the first slide and of the others. */
  themeMaterials?: { coverPage?: string; contentPage?: string }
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
  beforeSlideSwitch(listener: Listener<BeforeSwitchEvent>): IDisposable
  onSlideSwitch(listener: Listener<SlideSwitchEvent>): IDisposable
  onSlideNumChange(listener: Listener<void>): IDisposable
  onSlideRotate(listener: Listener<void>): IDisposable
  onResize(listener: Listener<Size>): IDisposable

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
  generateBackground(source?: string, color?: string): Promise<{ background?: SaveRecord; themeId?: number }>
  createEmptySlide(saveInfoId: string): Promise<string | undefined>
  addSlide(options?: NewSlideOptions): Promise<string | undefined>
  addSlideAndGoto(options?: NewSlideOptions): Promise<string | undefined>
  insertSlides(slideInfos: SaveRecord[], index?: number): string[]
  deleteSlides(slideIds: string[]): void
  replaceSlide(slideId: string, newId: string): void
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
  /** Records with the id of an element's model, its width and height. */
  previewElementInHiddenSlide(elementData: SaveRecord[], index?: number): void
  setCenterPosition(elementData: SaveRecord): void
  clearHiddenSlide(): void

  getStageElementsExtension(): StageElementsExtensionModel | undefined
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
