/*
 * Draws a picture above whatever message the caller passes in, for lists that came back empty.
 */
import type { ReactNode } from 'react'
import { sdkAssets } from '../../../assets/sdkAssets'

export function NothingFound({ children }: { children: ReactNode }) {
  return (
    <div className="nothing-found">
      <img src={sdkAssets.orvu_images_poetry_my_poetry_not_found} alt="" />
      {children}
    </div>
  )
}
