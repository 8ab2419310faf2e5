import type { Rect } from '../base/PositionInfo'
import type { ServiceId } from '../di/container'

export type AlignOperationType = 'move' | 'scale' | 'rotate' | 'lineScale'

/** Kinds of reference lines. */
export enum AlignLineType {
  ROTATE = 'ROTATE',
  GAPX = 'GAPX',
  GAPY = 'GAPY',
  OUTERX = 'OUTERX',
  OUTERY = 'OUTERY',
  MIDDLEX = 'MIDDLEX',
  MIDDLEY = 'MIDDLEY',
  WIDTH = 'WIDTH',
  HEIGHT = 'HEIGHT',
}

export enum AlignSide {
  /** Left or top side, or a centre. */
  FRONT = 'FRONT',
  /** Right or bottom side, or a size. */
  REAR = 'REAR',
}

export enum AlignIndicator {
  /** A segment that marks a width, a height or a gap. */
  BOUNDARY = 'BOUNDARY',
  NORMAL = 'NORMAL',
}

export interface AlignRect extends Rect {
  /** Degrees. */
  rotation: number
}

/** Each kind of gesture uses some of the fields; the others pass through untouched. */
export interface AlignParameter {
  x?: number
  y?: number
  width?: number
  height?: number
  rotation?: number
  /** x1, y1, x2, y2 of a line. */
  linePoints?: [number, number, number, number]
  /** "end" when the end of the line is dragged. */
  movingLinePoint?: string
  realRotation?: number
}

export interface AlignOptions {
  magneticRange?: number
  lineRotationMagneticRange?: number
  /** Where the angle is shown beside the pointer, in page pixels from the corner of the slide. */
  clientX?: number
  clientY?: number
}

/** Snaps moved, resized and turned elements to their neighbours, in edit mode only. Slide units. */
export interface IAlignService {
  alignStart(operationType: AlignOperationType, rects: AlignRect[], currentRect: AlignRect): void
  updateParameter<Parameter extends AlignParameter>(parameter: Parameter, options?: AlignOptions): Parameter
  alignEnd(): void
}
export const IAlignService: ServiceId<IAlignService> = Symbol.for('IAlignService')
