/*
 * Shows a loading image once it has been mounted for two seconds, so a picture that arrives sooner
 * causes no flicker. Unmounting clears the timer, so no state is set afterwards.
 */
import { useEffect, useState } from 'react'
import { sdkAssets } from '../../../assets/sdkAssets'

const SHOWN_AFTER_MS = 2000

/** Covers a picture that takes its time. */
export function PictureLoadingMask() {
  const [isShown, setIsShown] = useState(false)
  useEffect(() => {
    const timer = setTimeout(() => setIsShown(true), SHOWN_AFTER_MS)
    return () => clearTimeout(timer)
  }, [])
  if (!isShown) return null
  return (
    <div className="orvu-picture-loading">
      <img src={sdkAssets.orvu_images_common_loading_white} alt="" draggable={false} />
    </div>
  )
}
