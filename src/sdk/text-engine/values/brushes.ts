/*
 * Defines the three kinds of paint that text can have, with comparison by content and copying for
 * each. `Type` tells the kinds apart, both in the live classes and in the plain records of a save
 * form. `readBrush` turns a record into the matching class, and from there on the code works with
 * brushes. Colours are compared through `isSameColour`, not as raw text.
 */
import { isSameColour } from './colours'
import type { BrushMappingMode, Stretch, TileMode } from './enums'
import { Point, Rect } from './geometry'

export type Brush = ColorBrush | ImageBrush | LinearGradientBrush

/** A brush as a save form holds it: plain data, told apart by `Type`. */
export type BrushRecord = ColorBrushRecord | ImageBrushRecord | GradientBrushRecord

export interface ColorBrushRecord {
  Type: 'ColorBrush'
  Color: string
}

export interface ImageBrushRecord {
  Type: 'ImageBrush'
  Source: string
}

/**
 * `LinearGradientBrush` has this shape as well, which is what lets it be cloned by its own
 * constructor. `Type` may be absent here, but `readBrush` needs it to recognise a gradient.
 */
export interface GradientBrushRecord {
  Type?: 'LinearGradientBrush'
  StartPoint?: { X?: number; Y?: number } | null
  EndPoint?: { X?: number; Y?: number } | null
  GradientStops: Iterable<{ Color: string; Offset: number }>
  Opacity?: number | null
}

export class ColorBrush {
  readonly Type = 'ColorBrush'
  Color: string

  constructor(color: string) {
    this.Color = color
  }

  /**
   * Takes a plain record as well as a brush, since it reads nothing but the colour.
   */
  Equals(other?: Brush | BrushRecord | null): boolean {
    return !!other && isSameColour(this.Color, (other as ColorBrushRecord).Color)
  }

  Clone() {
    return new ColorBrush(this.Color)
  }
}

export interface Matrix {
  m11: number
  m12: number
  m21: number
  m22: number
  offsetX: number
  offsetY: number
}

/** Only `Source` is drawn; the other fields are kept for whoever wrote them. */
export class ImageBrush {
  Opacity = 1
  Stretch: Stretch = 'Fill'
  TileMode: TileMode = 'Tile'
  ViewboxUnits: BrushMappingMode = 'RelativeToBoundingBox'
  ViewportUnits: BrushMappingMode = 'Absolute'
  Viewbox = Rect.of(0, 0, 1, 1)
  Viewport = Rect.of(0, 0, 86, 50)
  RelativeMatrixTransform: Matrix = { m11: 1, m12: 0, m21: 0, m22: 1, offsetX: 0, offsetY: 0 }
  readonly Type = 'ImageBrush'
  Source: string

  constructor(source: string) {
    this.Source = source
  }

  Equals(other?: Brush | null): boolean {
    return (
      other?.Type === 'ImageBrush' &&
      this.Source === other.Source &&
      this.Opacity === other.Opacity &&
      this.Stretch === other.Stretch &&
      this.TileMode === other.TileMode &&
      this.ViewboxUnits === other.ViewboxUnits &&
      this.ViewportUnits === other.ViewportUnits &&
      this.Viewbox.Equals(other.Viewbox) &&
      this.Viewport.Equals(other.Viewport)
    )
  }

  Clone() {
    // The constructor sets defaults, then every field of this brush overwrites them. The copy is
    // shallow: both brushes hold the same viewbox, viewport and matrix objects, so replace those
    // instead of changing them.
    return Object.assign(new ImageBrush(this.Source), this)
  }
}

export class GradientStop {
  Color: string
  Offset: number

  constructor(color: string, offset: number) {
    this.Color = color
    this.Offset = offset
  }

  Equals(other?: GradientStop | null): boolean {
    return !!other && this.Offset === other.Offset && isSameColour(this.Color, other.Color)
  }

  Clone() {
    return new GradientStop(this.Color, this.Offset)
  }
}

export class LinearGradientBrush {
  Opacity: number
  readonly Type: 'LinearGradientBrush'
  StartPoint: Point
  EndPoint: Point
  GradientStops: GradientStop[]

  constructor(brush: GradientBrushRecord) {
    // Only a missing opacity becomes 1; a stored 0 stays 0.
    this.Opacity = brush.Opacity ?? 1
    this.Type = 'LinearGradientBrush'
    this.StartPoint = new Point(brush.StartPoint?.X, brush.StartPoint?.Y)
    this.EndPoint = new Point(brush.EndPoint?.X, brush.EndPoint?.Y)
    // New stops are built even from existing ones, so a clone shares none with its source.
    this.GradientStops = Array.from(brush.GradientStops, (stop) => new GradientStop(stop.Color, stop.Offset))
  }

  Equals(other?: Brush | null): boolean {
    return (
      other?.Type === 'LinearGradientBrush' &&
      this.StartPoint.Equals(other.StartPoint) &&
      this.EndPoint.Equals(other.EndPoint) &&
      this.Opacity === other.Opacity &&
      this.GradientStops.length === other.GradientStops.length &&
      this.GradientStops.every((stop, index) => stop.Equals(other.GradientStops[index]))
    )
  }

  Clone() {
    return new LinearGradientBrush(this)
  }
}

/** The brush of a save form. A record of an unknown kind gives null. */
export function readBrush(record?: BrushRecord | null): Brush | null {
  if (record?.Type === 'ColorBrush') return new ColorBrush(record.Color)
  // Only the source is read from the record; the other fields start with their defaults.
  if (record?.Type === 'ImageBrush') return new ImageBrush(record.Source)
  if (record?.Type === 'LinearGradientBrush') return new LinearGradientBrush(record)
  return null
}
