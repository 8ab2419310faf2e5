import type { Point, Rect } from '../base/PositionInfo'
import type { ServiceId } from '../di/container'

export enum DrawLayerType {
  /** A polygon with handles that are shaped by dragging. It can be closed. */
  SHAPE = 0,
  /** An open curve that finds its handles itself. */
  CURVE = 1,
}

export enum DrawLayerArrow {
  NONE = 0,
  TAIL = 1,
  HEAD = 2,
  TAIL_HEAD = 3,
}

/** What ends the drawing of a shape. */
export type DrawLayerEndType = 'DbClick' | 'MouseUp' | 'RightClick' | 'Shortcut'

export interface DrawnLine {
  x1: number
  y1: number
  x2: number
  y2: number
  /** For each coordinate the end of its axis, 0 or 1. */
  adjust: number[]
}

/** In slide units. */
export interface ShapeDrawingResult extends Rect {
  path: string
  line: DrawnLine
}

export interface DrawLayerOptions {
  endType: DrawLayerEndType[]
  /** Geometry type of the Shape element that is being drawn. */
  shapeType?: string
  /** Draws what `pathGenerator` makes for the box. */
  isPath?: boolean
  /** Draws a line across the box. */
  isLine?: boolean
  pathGenerator?(width: number, height: number): string
  /** Size after a click without a drag. */
  defaultWidth?: number
  defaultHeight?: number
  minWidth?: number
  minHeight?: number
  fill?: string
  stroke?: string
  strokeWidth?: number
  hasStrokeDash?: boolean
  rectStroke?: string
  rectStrokeWidth?: number
  hasRectStrokeDash?: boolean
  onDrawingFinish(result: ShapeDrawingResult): void
  onPointerDown?(event: MouseEvent | TouchEvent): void
  onPointerMove?(event: MouseEvent | TouchEvent): void
  onPointerUp?(event: MouseEvent | TouchEvent): void
}

/** In slide units; all 0 while the drawing has fewer than two points. */
export interface CurveDrawingResult extends Rect {
  isValidShape: boolean
  isClose: boolean
  path: string
}

export interface CustomCurveOptions {
  shapeType: DrawLayerType
  arrow?: DrawLayerArrow
  fillColor?: string
  strokeColor?: string
  strokeWidth?: number
  /** A first key point that is there from the start. */
  initialPoint?: Point
  /** A path to edit, measured from the offset. */
  path?: string
  offsetX?: number
  offsetY?: number
  disablePreview?: boolean
  onDrawingFinish(result: CurveDrawingResult): void
  onDrawingCancel?(): void
  onDrawingUpdate?(result: CurveDrawingResult): void
}

export interface DrawLayerOperator {
  updateProps(change: Partial<CustomCurveOptions>): void
}

/** One temporary surface over the stage on which the user draws. */
export interface IDrawLayerService {
  newDrawLayer(options: DrawLayerOptions): void
  newCustomCurve(options: CustomCurveOptions): DrawLayerOperator
  hasDrawLayer(): boolean
  removeDrawLayer(): void
  removeDrawLayerAsync(): Promise<void>
}
export const IDrawLayerService: ServiceId<IDrawLayerService> = Symbol('IDrawLayerService')
