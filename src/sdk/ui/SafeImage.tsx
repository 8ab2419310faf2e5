import { mediaAddress } from '@shared/judgeAddress'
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

/** A picture that can be drawn on a canvas later. The page's own pictures need no permission for that. */
export function SafeImage({ src, pictureName, safeImageOnload, ...image }: SafeImageProps) {
  const address = useMemo(() => mediaAddress(src), [src])
  const isOwn = useMemo(() => address !== undefined && new URL(address).origin === window.location.origin, [address])
  return (
    <img
      {...image}
      src={address}
      alt={pictureName ?? ''}
      draggable={false}
      crossOrigin={isOwn ? undefined : 'anonymous'}
      onLoad={safeImageOnload}
    />
  )
}
