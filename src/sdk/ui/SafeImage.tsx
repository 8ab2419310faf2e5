import { useMemo, type CSSProperties, type MouseEventHandler, type ReactEventHandler } from 'react'

export interface SafeImageProps {
  src: string
  pictureName?: string
  style?: CSSProperties
  className?: string
  onDoubleClick?: MouseEventHandler
  onMouseDown?: MouseEventHandler
  safeImageOnload?: ReactEventHandler<HTMLImageElement>
}

function originOf(address: string) {
  return URL.canParse(address, document.baseURI) ? new URL(address, document.baseURI).origin : undefined
}

/** A picture that can be drawn on a canvas later. The page's own pictures need no permission for that. */
export function SafeImage({ src, pictureName, safeImageOnload, ...image }: SafeImageProps) {
  const pageOrigin = window.location.origin
  const isOwn = useMemo(() => originOf(src) === pageOrigin, [src, pageOrigin])
  return (
    <img
      {...image}
      src={src}
      alt={pictureName ?? ''}
      draggable={false}
      crossOrigin={isOwn ? undefined : 'anonymous'}
      onLoad={safeImageOnload}
    />
  )
}
