import type { CSSProperties, ReactNode } from 'react'

export interface ScaleWrapperProps {
  widthScaleRatio: number
  heightScaleRatio: number
  /** The size that the content is laid out for. */
  originWidth: number
  originHeight: number
  className?: string
  style?: CSSProperties
  children?: ReactNode
}

/** Shows content that is laid out at its own size at the size of its element. */
export function ScaleWrapper({
  widthScaleRatio,
  heightScaleRatio,
  originWidth,
  originHeight,
  className,
  style,
  children,
}: ScaleWrapperProps) {
  const scale: CSSProperties = {
    width: originWidth,
    height: originHeight,
    transform: `scale(${widthScaleRatio}, ${heightScaleRatio})`,
    transformOrigin: 'left top',
  }
  return (
    <div className={className} style={{ ...style, ...scale }}>
      {children}
    </div>
  )
}
