import { useEffect, useRef, useState } from 'react'
import { PictureBox, PlaceholderBox, type PictureBoxProps } from './PictureBox'
import { preloadImage } from './preloadImage'

/** After this the full picture is shown, loaded or not. */
const LONGEST_WAIT_MS = 2000
/** The picture needs a moment to be drawn. */
const DRAWN_AFTER_MS = 10

export interface PureImageProps extends PictureBoxProps {
  src: string
  miniSrc?: string
  onLoad?(address: string): void
  onError?(): void
}

/** A picture in a thumbnail or preview, where a small one will do. */
export function PureImage({ src, miniSrc, onLoad, onError, ...box }: PureImageProps) {
  const [shown, setShown] = useState<{ address: string; isLoaded: boolean }>()
  const [tried, setTried] = useState(miniSrc ?? src)
  const report = useRef({ onLoad, onError })
  useEffect(() => {
    report.current = { onLoad, onError }
  })

  useEffect(() => {
    let isCurrent = true
    const timer = setTimeout(() => setShown({ address: src, isLoaded: false }), LONGEST_WAIT_MS)
    const show = (address: string) => {
      if (!isCurrent) return
      clearTimeout(timer)
      setShown({ address, isLoaded: true })
    }
    const loadFull = () => {
      if (!isCurrent) return
      setTried(src)
      preloadImage(src, show, () => isCurrent && report.current.onError?.())
    }
    if (miniSrc) preloadImage(miniSrc, show, loadFull)
    else loadFull()
    return () => {
      isCurrent = false
      clearTimeout(timer)
    }
  }, [src, miniSrc])

  // Whoever hears it copies what is on the page, so the picture has to be there by then.
  useEffect(() => {
    if (!shown?.isLoaded) return undefined
    const timer = setTimeout(() => report.current.onLoad?.(shown.address), DRAWN_AFTER_MS)
    return () => clearTimeout(timer)
  }, [shown])

  const { width, height, placeholder } = box
  if (!shown) return <PlaceholderBox {...{ width, height, placeholder }} data-url={tried} />
  return <PictureBox {...box} src={shown.address} />
}
