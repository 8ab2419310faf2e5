import type { CtrlSlide } from '../../core/slide/CtrlSlide'
import type { ElementModel } from '../../model/ElementModel'
import type { Emitter, Event } from '../base/Emitter'
import type { Point, Size } from '../base/PositionInfo'
import type { SaveRecord } from '../base/SaveRecord'
import type { ServiceId } from '../di/container'
import type { ComponentDescriptor } from './ComponentDescriptor'
import type { ModelSlotHandle, SlotComponent, UtilSlotHandle } from './slots'

/** What can be edited of a slide from outside. */
export enum SlideEditablePropertyKey {
  background = 'background',
  theme = 'theme',
  transitionKey = 'transitionKey',
  duration = 'duration',
  slideName = 'slideName',
}

/** At 1 a slide is drawn 900 pixels wide, whatever its own width. */
export enum SlideZoomRatio {
  /** Fits the slide to the stage. */
  AUTO = -1,
  TWENTY_FIVE = 0.25,
  FIFTY = 0.5,
  SEVENTY_FIVE = 0.75,
  ONE = 1,
  ONE_TWENTY_FIVE = 1.25,
  ONE_FIFTY = 1.5,
  ONE_SEVENTY_FIVE = 1.75,
  TWO = 2,
  FOUR = 4,
}

/** Where a utility slot of a slide is drawn. */
export enum SlideSlotType {
  /** Above the slide, not scaled. */
  default = 'default',
  /** Around every element. */
  elementHOC = 'elementHOC',
  /** Above the elements, scaled with the slide. */
  scaleHOC = 'scaleHOC',
  slideHOC = 'slideHOC',
}

export interface SlidePropertyChange {
  property: `${SlideEditablePropertyKey}`
  // Each property has a form of its own.
  // oxlint-disable-next-line typescript/no-explicit-any
  value: any
}

/** One slide at a time: the current one when the id is left out. Points and sizes are in slide units or page pixels. */
export interface DeletionOptions {
  disabledEvent?: boolean
  /** Does what else belongs to the change, so that whoever hears of the deletion finds the slide complete. */
  beforeTelling?(): void
}

export interface ISlideService {
  /** Width in page pixels at which slides are drawn. */
  readonly displayWidth: number
  getDisplayWidth(slideId: string): number
  slideZoomMode: 'auto' | 'manual'

  registerSlideMount: Event<string>
  triggerSlideMount(): void
  /** The ratio with two decimals. */
  onSlideZoomChange: Event<string>
  onSlideSizeChange: Event<string>
  onBeforeElementsDeleted: Event<string[]>
  onElementsDeleted: Event<string[]>
  onElementsAdded: Event<string[]>
  /** For new elements that came by their ids. */
  triggerElementsAdded(ids: string[]): void
  onElementsOrderChanged: Event<{ elementIds: string[]; isToTop: boolean }>
  /** True when the slide ended larger than it began. */
  afterTouchSlideRatioChanged: Event<boolean>
  touchSlideRatioChanged: Emitter<boolean>
  onSlidePositionChange: Event<Point>
  onSlideElementsRendered: Event<string[]>
  handleSlideElementsRendered(elementIds: string[]): void
  onSlideMouseDown: Event<MouseEvent>
  triggerSlideMouseDown(event: MouseEvent): void

  setSlideZoom(ratio: number, force?: boolean): void
  getSlideZoom(): number
  setSlideZoomAble(isAble: boolean): void
  setMinSlideZoomRatio(ratio: number): void
  removeSlidePadding(): void
  calDisplayWidth(stageSize: Size, slideId?: string): number
  updateSlideDisplayWidth(width: number, slideId?: string): void
  getCtrlSlide(slideId?: string): CtrlSlide

  getSize(slideId?: string): Size
  getScaleSize(slideId?: string): Size
  setSize(size: Size, slideId?: string | null): void
  isKeepIndependentSize(slideId?: string | null): boolean
  getScaleRatio(slideId?: string): number
  getAspectRatio(slideId?: string): number
  getSlidePosition(slideId?: string): Point
  setSlidePosition(position: Point, slideId?: string | null): void
  getPointInSlide(point: Point, slideId?: string): Point
  getEventPointInSlide(event: MouseEvent | TouchEvent): Point
  getSizeInSlide(size: Size, slideId?: string): Size
  getPointInPage(point: Point, slideId?: string): Point
  getSizeInPage(size: Size, slideId?: string): Size

  /** The slide's own elements, bottom first, then the stage's. */
  getElementIds(slideId?: string): string[]
  hasElementInSlide(id: string, slideId?: string): boolean
  isStageElement(id: string): boolean
  getAllElementsType(slideId?: string): string[]
  getElementSlideId(elementId: string): string
  addElements(elementData: SaveRecord[], slideId?: string, select?: boolean, attach?: boolean): string[]
  addElementsByIds(ids: string[], slideId?: string, select?: boolean): void
  deleteElements(ids: string[], slideId?: string, options?: DeletionOptions): void
  hideElementsByIds(ids: string[], slideId?: string): void
  showAllElements(slideId?: string): void
  changeElementOrder(ids: string[], step: number, slideId?: string | null): void
  elementToTop(ids: string[], slideId?: string): void
  elementToBottom(ids: string[], slideId?: string): void
  insertPicture(file: File, position?: Point, slideId?: string): Promise<void>
  forceUpdate(): void

  getEditableProperty(keys: `${SlideEditablePropertyKey}`[], slideId?: string | null): SaveRecord
  setEditableProperty(changes: SlidePropertyChange[], slideId?: string | null): void
  hasIndependentBackground(slideId?: string | null): boolean
  /** A brush of the picture at `source`, else of the colour. */
  createBackground(color?: string, source?: string): Promise<SaveRecord>
  /** The id in the courseware file. */
  getSlideIdInSaveInfo(slideId?: string): string
  setSlideNote(text: string): void
  getSlideNote(): string
  getExtensions(slideId?: string | null): ElementModel[]
  getExtensionsByType(type: string, slideId?: string): ElementModel[]
  addExtensions(extensionData: SaveRecord[], slideId?: string): string[]
  addExtensionsByIds(ids: string[], slideId?: string): void

  addUtilSlot(
    component: SlotComponent,
    props: object,
    slideId?: string,
    type?: `${SlideSlotType}`,
  ): UtilSlotHandle | undefined
  addSlot(
    slotId: string,
    initData: SaveRecord,
    component: ComponentDescriptor,
    slideId?: string,
  ): ModelSlotHandle | undefined
}
export const ISlideService: ServiceId<ISlideService> = Symbol('ISlideService')
