import type { Event } from '../base/Emitter'
import type { Point, Size } from '../base/PositionInfo'
import type { SaveRecord } from '../base/SaveRecord'
import type { ServiceId } from '../di/container'

export enum SketchpadTool {
  pen = 'pen',
  selector = 'selector',
  eraser = 'eraser',
  others = 'others',
}

export interface PenStyle {
  auto: boolean
  color: string
  opacity: number
  strokeWidth: number
}

export interface EraserStyle {
  width: number
  height: number
  icon: boolean
  shape: string
}

export interface SketchpadData {
  /** The ink layer takes the pointer, together with a pen or an eraser. */
  needSketchpad: boolean
  penStyle: PenStyle
  toolType: `${SketchpadTool}`
  eraserStyle: EraserStyle
}

export interface FedStrokeStyle {
  color: string
  width: number
}

/** The model id of a slide's ink layer, and the DOM id of its canvas. */
const idEnding = '-sketchpadId'
export const sketchpadId = (slideId: string) => slideId + idEnding
export const slideOfSketchpad = (id: string) => id.slice(0, -idEnding.length)

/** Pen and eraser while playing. Each slide has an ink layer of its own. */
export interface ISketchpadService {
  init(): void
  /** The pen and eraser items of the stage tools. */
  getStageToolExtraBtn(): object
  setSketchpadPen(color: string, width?: number): void
  getSketchpadData<Key extends keyof SketchpadData>(key: Key): SketchpadData[Key]
  setSketchpadData(change: Partial<SketchpadData>): void
  setIsDrawing(isDrawing: boolean): void
  getIsDrawing(): boolean
  clearAll(): void
  resetSketchpadData(): void
  onSelectedEraser: Event<boolean>
  onSketchMouseDown: Event<PointerEvent>
  onSketchMouseMove: Event<PointerEvent>
  onSketchMouseUp: Event<PointerEvent>
  /** Strokes of another source than the pointer. */
  startDraw(point: Point): void
  drawingByPoint(point: Point, style: FedStrokeStyle): void
  endDraw(point: Point, style: FedStrokeStyle): void
  extractAllSketchpadModelData(): SaveRecord[]
  /** The current slide's ink as the address of a picture. */
  extractPainting(options?: { format?: string; quality?: number; targetSize?: Size }): Promise<string>
  addSketchpad(slideId?: string): void
  clear(): void
}
export const ISketchpadService: ServiceId<ISketchpadService> = Symbol('ISketchpadService')
