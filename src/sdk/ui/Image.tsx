import { useEffect, useRef, useState, type MouseEventHandler } from 'react'
import { PictureBox, PlaceholderBox, type PictureBoxProps } from './PictureBox'
import { preloadImage } from './preloadImage'

export interface ImageProps extends PictureBoxProps {
  /** A light picture, shown first. */
  src?: string
  /** The full picture. */
  originSrc: string
  onLoad?(address: string): void
  onError?(): void
  onDoubleClick?: MouseEventHandler
  onMouseDown?: MouseEventHandler
}

/** Shows the light picture as soon as it can, then the full one. */
export function Image({ src, originSrc, onLoad, onError, ...box }: ImageProps) {
  const [shown, setShown] = useState<string>()
  const report = useRef(onError)
  useEffect(() => {
    report.current = onError
  })

  useEffect(() => {
    let isCurrent = true
    const show = (address: string) => isCurrent && setShown(address)
    const loadOrigin = () => preloadImage(originSrc, show, () => isCurrent && report.current?.())
    if (src)
      preloadImage(
        src,
        (address) => {
          show(address)
          loadOrigin()
        },
        loadOrigin,
      )
    else loadOrigin()
    return () => {
      isCurrent = false
    }
  }, [src, originSrc])

  if (!shown) return <PlaceholderBox {...pickPlaceholder(box)} />
  return <PictureBox {...box} src={shown} safeImageOnload={() => onLoad?.(shown)} />
}

const pickPlaceholder = ({ width, height, placeholder }: PictureBoxProps) => ({ width, height, placeholder })
