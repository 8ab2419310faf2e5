/*
 * Draws a picture's frame in one of three ways: a stroked line, a white card or a ring of tiled
 * drawings. Names found in `lineFrames` are taken first and the others go through the switch; an
 * unknown or missing name gives the bare children. The children are passed through whichever way
 * is chosen.
 */
import type { CSSProperties, ReactNode } from 'react'
import type { Size } from '../../../kernel/base/PositionInfo'
import type { ELineType } from '../../../save-info/values/enums'
import { brushColor } from '../../brushColor'
import { scaledLineDash } from '../../shape/geometry/lineGeometry'
import { lineFrames, type PictureRahmenStyle } from '../pictureRecords'
import { TiledPictureFrame } from './TiledPictureFrame'

/**
 * The record's `rahmenStyle` is left out because the name comes separately as `frameType`, which
 * lets a caller suppress the frame and still pass the other settings.
 */
export interface PictureFrameProps extends Size, Omit<PictureRahmenStyle, '_type' | 'rahmenStyle'> {
  frameType?: string
  /**
   * Matters for the card frames only, whose background stays transparent until the image has
   * loaded.
   */
  isLoading?: boolean
  /** The picture shows an ellipse, so lines go around that. */
  isRound?: boolean
  children?: ReactNode
}

/** Draws the frame of that name around the picture. The picture itself stays where it is. */
export function PictureFrame({ frameType, ...props }: PictureFrameProps) {
  const lineType = lineFrames[frameType ?? '']
  if (lineType) return <LinePictureFrame {...props} lineType={lineType} />
  switch (frameType) {
    case 'RectFrame':
      return <BoxPictureFrame {...props} />
    case 'RoundRectFrame':
      return <BoxPictureFrame {...props} className="frame-round-rect" />
    case 'EllipseFrame':
      return <BoxPictureFrame {...props} className="frame-ellipse" />
    case 'CurveRhombusFrame':
      return <BoxPictureFrame {...props} className="frame-curve-rhombus" />
    case 'RectOverlapFrame':
      return <BoxPictureFrame {...props} className="frame-rect-overlap" />
    case 'FrameShadowBottom':
      return <BoxPictureFrame {...props} className="frame-shadow-bottom" />
    case 'FrameInnerShadowAround':
      return <TiledPictureFrame {...props} />
    case 'FlowerPhotoFrame':
      return <TiledPictureFrame {...props} prefix="orvu_images_picture_flower" />
    case 'CrossPhotoFrame':
      return <TiledPictureFrame {...props} prefix="orvu_images_picture_cross" />
    default:
      return <>{props.children}</>
  }
}

/** White card around the picture, 9 pixels for each width step. */
function BoxPictureFrame({
  width,
  height,
  imageRahmenWidthIndex = 1,
  isLoading,
  className = '',
  children,
}: PictureFrameProps & { className?: string }) {
  // At step 2 the padding is 18 pixels, and `left` and `top` of -18 take it back, so the content
  // still begins at the picture's own corner.
  const padding = 9 * imageRahmenWidthIndex
  const style: CSSProperties = {
    width,
    height,
    padding,
    left: -padding,
    top: -padding,
    background: isLoading ? 'transparent' : 'white',
  }
  return (
    <div className={`frame ${className}`} style={style}>
      <div className="innerFrame">{children}</div>
    </div>
  )
}

/**
 * Strokes one rectangle around the picture, black if the brush yields no colour.
 */
function LinePictureFrame({
  width,
  height,
  lineType,
  lineRahmenThickness: thickness = 1,
  lineRahmenBrush,
  isRound,
  children,
}: PictureFrameProps & { lineType: ELineType }) {
  // The line lies outside, so that it hides nothing of the picture.
  const box = { x: -thickness / 2, y: -thickness / 2, width: width + thickness, height: height + thickness }
  // A stroke is centred on its path. For a picture of 100 x 60 and a thickness of 4, the rectangle
  // starts at -2 and measures 104 x 64, so the left line covers -4 to 0. That is outside the SVG's
  // own box, so the line shows only while the overflow of `frame-line` is visible. For a round
  // picture the radii are 52 and 32, half of each side, which makes the rectangle an ellipse.
  return (
    <>
      {children}
      <svg className="frame-line" width={width} height={height}>
        <rect
          {...box}
          rx={isRound ? box.width / 2 : 0}
          ry={isRound ? box.height / 2 : 0}
          fill="none"
          stroke={brushColor(lineRahmenBrush) ?? '#000000'}
          strokeWidth={thickness}
          strokeDasharray={scaledLineDash(lineType, thickness).join(' ')}
        />
      </svg>
    </>
  )
}
