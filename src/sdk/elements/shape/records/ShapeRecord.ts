import type { ColorBrush, GradientStop, LinearGradientBrush } from '../../../model/brushes'
import type { Point } from '../../../kernel/base/PositionInfo'
import type { SaveRecord } from '../../../kernel/base/SaveRecord'
import type { RichText } from '../../../text-layer/RichText'
import type { EFillMode, ELineType } from '../../../save-info/values/enums'

export interface RadialGradientBrush {
  _type: 'RadialGradientBrush'
  center: Point
  gradientOrigin: Point
  radiusX: number
  radiusY: number
  opacity: number
  gradientStops: GradientStop[]
}

export interface ImageBrush {
  _type: 'ImageBrush'
  source?: { url?: string }
  opacity: number
  /** The part of the shape's box that the picture covers, in fractions. */
  viewport: { left: number; top: number; width: number; height: number }
}

export type ShapeBrush = ColorBrush | LinearGradientBrush | RadialGradientBrush | ImageBrush

/** One parameter of a preset outline. Most have a handle on the shape. */
export interface Adjust {
  _type: 'Adjust'
  /** "0" to "4"; what each stands for depends on the preset. */
  id: string
  /** In fractions of the element's width or smaller side. */
  scaleX: number
  /** In fractions of the element's height or smaller side. */
  scaleY: number
}

export interface PresetGeometry {
  _type: 'PresetGeometry'
  geometryType: string
  adjusts: Adjust[]
}

/** An outline of its own: drawn freehand, changed by its key points, or imported. */
export interface CustomGeometry {
  _type: 'CustomGeometry'
  geometryType: string
  path?: string
}

export type ShapeGeometry = PresetGeometry | CustomGeometry

export interface Thickness {
  _type: 'Thickness'
  left: number
  top: number
  right: number
  bottom: number
}

export interface DashStyle {
  _type: 'DashStyle'
  offset: number
  /** In widths of the stroke. */
  dashes: number[]
}

/** Part of an imported outline. */
export interface ShapePath {
  _type: 'ShapePath'
  path: string
  /** The size that the path was drawn for. */
  width?: number
  height?: number
  isFilled: boolean
  isStroke: boolean
  fillMode?: EFillMode
}

export interface ShapePathsExtension {
  _type: 'ShapePathsExtension'
  shapePathList: ShapePath[]
}

export enum LineEndType {
  None = 'None',
  Arrow = 'Arrow',
}

export enum LineEndWidth {
  Small = 'Small',
  Medium = 'Medium',
  Large = 'Large',
}

export enum LineEndLength {
  Small = 'Small',
  Medium = 'Medium',
  Large = 'Large',
}

export enum PenLineCap {
  Flat = 'Flat',
  Square = 'Square',
  Round = 'Round',
  Triangle = 'Triangle',
}

export enum PenLineJoin {
  Bevel = 'Bevel',
  Miter = 'Miter',
  Round = 'Round',
}

export interface Arrow {
  _type: 'Arrow'
  type?: LineEndType
  width?: LineEndWidth
  length?: LineEndLength
}

/** The ends of a line. */
export interface LineRecord {
  _type: 'Line'
  headEnd?: Arrow
  tailEnd?: Arrow
}

/** The pen that an imported shape brings along. */
export interface PenSetting {
  _type: 'PenSetting'
  dashStyle?: DashStyle
  lineCap?: PenLineCap
  lineJoin?: PenLineJoin
}

/** How the text lies in a shape, in slide units. */
export interface ShapeTextPlace {
  textWidth: number
  /** Room above and below the text. */
  textMargin: Thickness
  /** Moves the text sideways. */
  textContainerMargin: Thickness
}

/** The fields that shapes have beside those of all elements. */
export interface ShapeFields extends Partial<ShapeTextPlace> {
  foreground?: ShapeBrush
  background?: ShapeBrush
  opacity?: number
  /** From the element's top left corner. */
  path?: string
  /** Width of the stroke. */
  thickness?: number
  line?: LineRecord
  lineType?: ELineType
  inlineText?: RichText
  penSetting?: PenSetting
  geometry?: ShapeGeometry
  shapePaths?: ShapePath[]
  shapePathsExtension?: ShapePathsExtension
}

export type ShapeRecord = SaveRecord & ShapeFields & { _type: 'Shape' }

export const thicknessOf = (sides: Partial<Thickness> = {}): Thickness => ({
  _type: 'Thickness',
  left: 0,
  top: 0,
  right: 0,
  bottom: 0,
  ...sides,
})

export const adjustOf = (id: string, scaleX: number, scaleY: number): Adjust => ({
  _type: 'Adjust',
  id,
  scaleX,
  scaleY,
})
