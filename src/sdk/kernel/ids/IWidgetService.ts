import type { ServiceId } from '../di/container'
import type { WidgetConfig } from './WidgetConfig'

/** The eight resize handles. */
export enum HandlePosition {
  TOP_LEFT = 'TOP_LEFT',
  TOP_RIGHT = 'TOP_RIGHT',
  BOTTOM_LEFT = 'BOTTOM_LEFT',
  BOTTOM_RIGHT = 'BOTTOM_RIGHT',
  TOP = 'TOP',
  RIGHT = 'RIGHT',
  BOTTOM = 'BOTTOM',
  LEFT = 'LEFT',
}

export enum RotateHandlePosition {
  ROTATE = 'ROTATE',
}

export enum WidgetMode {
  /** A widget for each selected element. */
  INDEPENDENT = 'INDEPENDENT',
  /** One widget around them all. */
  COMBINED = 'COMBINED',
}

/** The box with handles around what is selected. */
export interface IWidgetService {
  init(): void
  registerWidget(config: WidgetConfig): void
  unregisterWidget(id: symbol): void
  registerElementsWidget(elementIds: string[]): void
  /** The colours last picked in the control bar; new shapes take them. */
  getColorPickerValue(): { stroke: string; fill: string }
  /** Animations hide the box while the element moves. */
  toggleWidgetDisplay(isShown: boolean, elementId: string): void
  updateCtrlToolDisplay(isShown: boolean): void
  addWidget(elementIds: string | string[]): void
  removeWidget(elementIds: string | string[]): void
  updateWidget(elementIds: string | string[]): void
}
export const IWidgetService: ServiceId<IWidgetService> = Symbol.for('IWidgetService')
