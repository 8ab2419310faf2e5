import type { Point } from '../../../kernel/base/PositionInfo'
import type { ColorBrush } from '../../../model/brushes'
import type { StoredPoint } from '../../../model/ElementData'
import type { ELineType } from '../../../save-info/values/enums'
import type { RichText } from '../../../text-layer/RichText'

export enum GeometryType {
  Line = 'Line',
  Polygon = 'Polygon',
  Ellipse = 'Ellipse',
  /** Behaves like an ellipse. */
  Arc = 'Arc',
}

/** What the ends of a line carry. */
export enum GeometrySegmentType {
  Line = 'Line',
  /** A tick at the start. */
  Ray = 'Ray',
  /** Ticks at both ends. */
  Segment = 'Segment',
  DotRay = 'DotRay',
  DotSegment = 'DotSegment',
  EndArrowLine = 'EndArrowLine',
}

/** One figure of an element. Points count in slide units from the element's unturned top left corner. */
export interface Geometry {
  _type: 'Geometry'
  type: GeometryType
  /** The ends of a line, the vertices of a polygon in order, or the centre of a circle and a point on it. */
  points: StoredPoint[]
  stroke: ColorBrush
  strokeThickness: number
  lineType: ELineType
  segmentType: GeometrySegmentType
  /** Wins over `segmentType`. */
  newSegmentType?: GeometrySegmentType
  /** Degrees: 360 for a whole circle, less for a sector that opens upwards, 0 for lines and polygons. */
  angleOfEllipse: number
}

/** An angle of a figure, known by its vertex. Elements keep those whose values are shown. */
export interface Angle {
  _type: 'Angle'
  /** Degrees. */
  angle: number
  /** The vertex, or the centre of a circle. */
  curPoint: StoredPoint
  prePoint: StoredPoint
  nextPoint: StoredPoint
}

export interface MarkText {
  _type: 'MarkText'
  richText: RichText
  x: number
  y: number
  width: number
  height: number
  rotation: number
  isLocked: boolean
  canClone: boolean
  hasMask: boolean
  borderThickness: number
  borderType?: string
}

/** The label of a figure's point, known by that point. */
export interface Mark {
  _type: 'Mark'
  markPosition: StoredPoint
  /** Missing until something is written. */
  markText?: MarkText
}

export interface Paint {
  _type: 'Paint'
  paintBrush: ColorBrush
  /** Where the figure was clicked, in page pixels from the corner of its drawing. */
  paintPoint: StoredPoint
}

/** What an element holds beside the fields of all elements. */
export interface GeometryRecords {
  /** The first is the main one: its look is what panels show and change. */
  geometries: Geometry[]
  angles: Angle[]
  marks: Mark[]
  /** One at most. */
  paints: Paint[]
}

export const storedPoint = ({ x, y }: Point): StoredPoint => ({ _type: 'Point', x, y })

export const samePlace = (a: Point, b: Point) => a.x === b.x && a.y === b.y
