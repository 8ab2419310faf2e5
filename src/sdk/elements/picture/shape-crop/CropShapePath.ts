import paper from '../../../kernel/base/paper'
import type { Size } from '../../../kernel/base/PositionInfo'
import type { ELineType } from '../../../save-info/values/enums'
import type { ShapePath } from '../pictureRecords'

/** The outline of a picture that is cropped by shapes. */
export interface StrokeParams {
  /** A CSS colour. */
  strokeColor?: string
  /** Pixels. */
  strokeWidth: number
  strokeDashArray: number[]
  strokeLineType?: ELineType
}

export interface ClipPathData {
  renderPathData: string
  id: string
}

export interface StrokePathData extends ClipPathData {
  strokeParams: StrokeParams
  fillColor: string
}

/** What a path of the cropping is for, as flags. */
enum ShapePathUsage {
  none = 0,
  borderStroke = 1,
  shapeClip = 2,
  fill = 4,
}

/** Tints with alpha last. */
const fillColors: Record<string, string> = {
  Darken: '#00000064',
  DarkenLess: '#00000032',
  Lighten: '#ffffff64',
  LightenLess: '#ffffff32',
}

let pathCount = 0

const ratioOf = (size: number, original: number) => (original ? size / original : 1)

/** One path of the cropping, which grows and shrinks with the picture. */
export class CropShapePath {
  readonly id = `shape-path-${++pathCount}`
  readonly fillColor: string
  private readonly usage: number

  /** `elementOriginSize` is the picture's size for which the path was stored. */
  constructor(
    private readonly stored: ShapePath,
    private readonly elementOriginSize: Size,
  ) {
    const { isFilled, isStroke, fillMode } = stored
    this.fillColor = fillColors[fillMode ?? ''] ?? 'none'
    this.usage =
      (isFilled || !isStroke ? ShapePathUsage.shapeClip : ShapePathUsage.none) |
      (isStroke ? ShapePathUsage.borderStroke : ShapePathUsage.none) |
      (this.fillColor !== 'none' ? ShapePathUsage.fill : ShapePathUsage.none)
  }

  get isClip() {
    return Boolean(this.usage & ShapePathUsage.shapeClip)
  }

  /** Drawn over the picture, as outline or tint. */
  get isDrawn() {
    return Boolean(this.usage & (ShapePathUsage.borderStroke | ShapePathUsage.fill))
  }

  getRenderPathData(size: Size): string {
    const { path } = this.stored
    const madeFor = this.fixedSize ?? this.elementOriginSize
    const scaleX = ratioOf(size.width, madeFor.width)
    const scaleY = ratioOf(size.height, madeFor.height)
    if (scaleX === 1 && scaleY === 1) return path
    const shape = new paper.CompoundPath(path)
    shape.scale(scaleX, scaleY, new paper.Point(0, 0))
    return shape.pathData
  }

  /** As it is stored for a picture of that size. */
  toRecord(size: Size): ShapePath {
    return this.fixedSize ? this.stored : { ...this.stored, path: this.getRenderPathData(size) }
  }

  /** A path with a box of its own is stretched from that box, whatever size the picture had. */
  private get fixedSize(): Size | undefined {
    const { width = 0, height = 0 } = this.stored
    return width > 0 && height > 0 ? { width, height } : undefined
  }
}
