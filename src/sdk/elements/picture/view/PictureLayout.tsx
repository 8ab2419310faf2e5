/*
 * Wraps an image, given as children, in its opacity, frame and shape overlay, and turns the
 * picture's data into the props of the image box. The opacity sits on the outermost element and so
 * fades image, frame and overlay together. A picture cropped by shapes has the overlay above its
 * children and gets no line frame, though other kinds of frame remain.
 */
import type { ReactNode } from 'react'
import type { Size } from '../../../kernel/base/PositionInfo'
import type { PictureBoxProps } from '../../../ui/PictureBox'
import type { PictureModel } from '../PictureModel'
import { lineFrames } from '../pictureRecords'
import { runtimeDisplayRegion, usePictureClipPath } from '../region/displayRegion'
import { ShapeCropOverlay } from '../shape-crop/ShapeCropOverlay'
import './Picture.css'
import { PictureFrame } from './PictureFrame'

interface PictureLayoutProps {
  model: PictureModel
  isLoading?: boolean
  children?: ReactNode
}

/** What lies around the image: opacity and frame, or the outline of the shapes that crop it. */
export function PictureLayout({ model, isLoading, children }: PictureLayoutProps) {
  const { data, ctrlElement } = model
  const { width, height, alpha } = data.getSome(['width', 'height', 'alpha'])
  // The controller's shape path object decides whether the picture counts as cropped, while the
  // overlay reads the paths to draw from the data.
  const isShapeCropped = Boolean(ctrlElement.cropCompoundShapePath)
  // Without a stored style nothing is passed on, and the defaults in the frame components apply.
  const { rahmenStyle = '', ...frame } = data.getIn('style')?.pictureRahmenStyle ?? {}
  // Lines go along the shapes, which draw them themselves.
  const frameType = isShapeCropped && lineFrames[rahmenStyle] ? undefined : rahmenStyle
  const content = (
    <div className="orvu-picture-image" style={{ width, height }}>
      {children}
      {isShapeCropped && <ShapeCropOverlay pictureWidth={width} pictureHeight={height} model={model} />}
    </div>
  )
  return (
    <div className="orvu-picture" style={{ width, height, opacity: alpha }}>
      <PictureFrame
        {...frame}
        width={width}
        height={height}
        frameType={frameType}
        isLoading={isLoading}
        isRound={data.getIn('displayRegion')?._type === 'Ellipse'}
      >
        {content}
      </PictureFrame>
    </div>
  )
}

/** How the image lies in its box. */
export function usePictureBoxProps({ data }: PictureModel, imageSize: Size | undefined): PictureBoxProps {
  const region = data.getIn('displayRegion')
  // The hook for the clip path is called on every render, even when there is no region, to keep
  // the order of hooks stable. For the same reason this function must not be called conditionally.
  return {
    ...data.getSome(['width', 'height']),
    alt: data.get('pictureName'),
    radius: region?._type === 'Ellipse' ? 50 : undefined,
    clipPath: usePictureClipPath(data.get('clipPathResourceUrl'), region),
    runtimeDisplayRegion: runtimeDisplayRegion(region, imageSize),
    imageShapeCropTransform: data.getIn('imageShapeCropTransform'),
  }
}
