import { useEffect, useState } from 'react'
import type { Link } from '../../../save-info/links/links'
import { pictureAddress } from '../../../save-info/links/pictureAddress'
import { preloadImage } from '../../../ui/preloadImage'
import { SafeImage } from '../../../ui/SafeImage'

interface LinkedImageProps {
  source: Link
  className?: string
  /** In thumbnails the light picture will do. */
  isPure?: boolean
}

/** A picture as large as its surroundings let it be. It is sharp once the original is there. */
export function LinkedImage({ source, className, isPure = false }: LinkedImageProps) {
  const original = pictureAddress(source, false)
  const [loaded, setLoaded] = useState<string>()
  useEffect(() => {
    if (!isPure) preloadImage(original, setLoaded)
  }, [original, isPure])
  return <SafeImage className={className} src={loaded === original ? original : source.url} />
}
