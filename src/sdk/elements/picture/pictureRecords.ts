import type { Size } from '../../kernel/base/PositionInfo'
import type { SaveRecord } from '../../kernel/base/SaveRecord'
import type { ColorBrush } from '../../model/brushes'
import type { Effect } from '../../model/elementEffects'
import { ELineType } from '../../save-info/values/enums'

/** The part of the stored image that a picture shows, in the image's own pixels. */
export interface Rectangle {
  _type: 'Rectangle'
  left: number
  top: number
  width: number
  height: number
}
export interface Ellipse {
  _type: 'Ellipse'
  centerX: number
  centerY: number
  radiusX: number
  radiusY: number
}
export type PictureRegion = Rectangle | Ellipse

/** As flags. */
export enum DisplayRegionKind {
  Rectangle = 1,
  Ellipse = 2,
}

export enum PictureStyleType {
  None = 'None',
  ShadowAround = 'ShadowAround',
  Reflection = 'Reflection',
  FrameShadowAround = 'FrameShadowAround',
  FrameShadowBottom = 'FrameShadowBottom',
  FrameInnerShadowAround = 'FrameInnerShadowAround',
}

const pictureFrameTypes = [
  'EmptyFrame',
  'NormalFrame',
  'DotDashFrame',
  'LongDashFrame',
  'RectFrame',
  'RoundRectFrame',
  'EllipseFrame',
  'CurveRhombusFrame',
  'FrameShadowBottom',
  'RectOverlapFrame',
  'FrameInnerShadowAround',
  'FlowerPhotoFrame',
  'CrossPhotoFrame',
] as const
export type PictureFrameType = (typeof pictureFrameTypes)[number]

/** The frames that are a line. For a picture that is cropped by shapes they mean the outline of the shapes. */
export const lineFrames: Record<string, ELineType | undefined> = {
  NormalFrame: ELineType.Normal,
  DotDashFrame: ELineType.DotDash,
  LongDashFrame: ELineType.LongDash,
}

/** The frame around a picture. */
export interface PictureRahmenStyle {
  _type: 'PictureRahmenStyle'
  rahmenStyle?: PictureFrameType | (string & {})
  /** Width step of the frames that have one, 0 to 3. */
  imageRahmenWidthIndex?: number
  /** Pixels, for frames that are a line. */
  lineRahmenThickness?: number
  lineRahmenBrush?: ColorBrush
}

/** One path that a picture is cropped by, drawn over it, or both. */
export interface ShapePath {
  _type: 'ShapePath'
  path: string
  fillMode?: string
  isFilled: boolean
  isStroke: boolean
  /** The box that the path was made for; the picture's own size without it. */
  width?: number
  height?: number
}

export interface PictureCroppingWithShape {
  _type: 'PictureCroppingWithShape'
  /** Width of the outline in pixels. */
  thickness: number
  lineType?: ELineType
  foreground?: ColorBrush
  /** Written back as it was. */
  geometry?: SaveRecord
  shapePaths: ShapePath[]
}

/** With this preset style, the frame settings change the outline of the shapes that crop the picture. */
export const CROPPING_WITH_SHAPE = 'CroppingWithShape'

export interface PictureStyle {
  _type: 'PictureStyle'
  styleType?: `${PictureStyleType}`
  picturePresetStyle?: string
  pictureRahmenStyle?: PictureRahmenStyle
  effects?: Effect[]
  pictureCroppingWithShape?: PictureCroppingWithShape
}

export interface PictureMetaData {
  _type: 'MetaData'
  /** Of the stored image, in pixels. */
  pictureSize: Size & { _type: 'Size' }
  /** Bytes. */
  fileSize?: number
}

export function pictureMetaData({ width, height }: Size, fileSize?: number): PictureMetaData {
  return { _type: 'MetaData', pictureSize: { _type: 'Size', width, height }, fileSize }
}

export function wholeImage({ width, height }: Size): Rectangle {
  return { _type: 'Rectangle', left: 0, top: 0, width, height }
}
