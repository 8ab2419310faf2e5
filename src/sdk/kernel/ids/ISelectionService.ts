import type { ElementModel } from '../../model/ElementModel'
import type { IDisposable } from '../base/Disposable'
import type { Event } from '../base/Emitter'
import type { Point, Rect } from '../base/PositionInfo'
import type { ServiceId } from '../di/container'

export type PointerInput = MouseEvent | TouchEvent

export interface SelectedElementChange {
  newSelectedElementIds: string[]
  oldSelectedElementIds: string[]
  /** What the pointer covered, in slide coordinates: a point or a rubber band. */
  range?: Rect
}

/** The selected elements of the current slide. */
export interface ISelectionService {
  onSelectedElementChange: Event<SelectedElementChange>

  init(eventDom: HTMLElement): void
  dispose(): void
  enableSelection(): void
  disableSelection(): void
  switchEnable(isEnabled: boolean): void
  /** Nothing is selected until this is disposed of, whoever else switches selecting on meanwhile. */
  suspendSelection(): IDisposable
  enableRangeSelect(): void
  disableRangeSelect(): void

  /** The list itself: read it, never change it. */
  getSelectedElementIds(): string[]
  getSelectedElements(): ElementModel[]
  getSelectedElementTypes(): string[]
  setSelectedElementIds(ids: string[], range?: Rect): void
  setSelectedElements(elements: ElementModel[]): void
  clearActiveElements(): void
  filterIsNotCanInteractive(ids: string[]): string[]

  getCurrentElements(): ElementModel[]
  getTargetByMouse(event: PointerInput): string[]
  getTargetByPoint(x: number, y: number, multi?: boolean, candidates?: ElementModel[]): string | undefined
  getTargetByRange(rect: Rect): string[]
  isSelectable(element: ElementModel, multi?: boolean): boolean
  multiSelectActivated(event: PointerInput): boolean
  setMousedownEffect(id: string): void
  clearMousedownEffect(): void
  drawSelectRange(rect: Rect): void
  getEventPointInSlide(event: PointerInput): Point
  getEventPointInWrap(event: PointerInput, dom?: HTMLElement): Point
}
export const ISelectionService: ServiceId<ISelectionService> = Symbol('ISelectionService')
