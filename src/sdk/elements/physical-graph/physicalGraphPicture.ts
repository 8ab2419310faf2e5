import type { Size } from '../../kernel/base/PositionInfo'
import { uriAdapter } from '../../model/uriAdapter'
import type { BlobUri } from '../../save-info/links/links'
import { getImageSize } from '../../ui/preloadImage'

/** What the editor's page tells of a diagram. */
export interface PhysicalGraphAddresses {
  editUrl?: string
  displayUrl?: string
  /** Of the picture. */
  thumbUrl: string
}

/** Puts the picture of a diagram into the courseware. */
export async function downloadPicture(thumbUrl: string): Promise<{ picture: BlobUri; size: Size }> {
  const picture = await uriAdapter.createUriByHttpUrl(thumbUrl)
  return { picture, size: (await getImageSize(picture.url)).size }
}
