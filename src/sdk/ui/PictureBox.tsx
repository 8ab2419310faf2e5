import type { ComponentType, CSSProperties, ReactNode } from 'react'
import { SafeImage, type SafeImageProps } from './SafeImage'
import { useImageTransformStyle, type DisplayRegion, type ShapeCropTransform } from './useImageTransformStyle'

export interface PictureBoxProps {
  alt?: string
  /** Pixels. */
  width: number
  height: number
  /** Percent of the box. */
  radius?: number
  clipPath?: string
  imageShapeCropTransform?: ShapeCropTransform
  runtimeDisplayRegion?: DisplayRegion
  /** Shown until there is a picture. */
  placeholder?: ReactNode | ComponentType | (() => ReactNode)
}

export function PlaceholderBox({
  width,
  height,
  placeholder,
  ...box
}: Pick<PictureBoxProps, 'width' | 'height' | 'placeholder'> & { 'data-url'?: string }) {
  const Placeholder = placeholder as ComponentType
  return (
    <div {...box} style={{ width, height }}>
      {typeof placeholder === 'function' ? <Placeholder /> : (placeholder as ReactNode)}
    </div>
  )
}

/** The picture in its box, cropped and clipped. */
export function PictureBox({
  alt,
  width,
  height,
  radius = 0,
  clipPath,
  imageShapeCropTransform,
  runtimeDisplayRegion,
  placeholder: _unused,
  ...image
}: PictureBoxProps & Omit<SafeImageProps, 'style' | 'pictureName'>) {
  const imageStyle = useImageTransformStyle(runtimeDisplayRegion, imageShapeCropTransform)
  const boxStyle: CSSProperties = { position: 'relative', width, height, borderRadius: `${radius}%`, clipPath }
  return (
    <div style={{ ...boxStyle, overflow: 'hidden' }}>
      <SafeImage {...image} pictureName={alt} style={imageStyle} />
    </div>
  )
}
