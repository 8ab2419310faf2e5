import { sdkAssets } from '../../assets/sdkAssets'
import { ShadowRootHost } from './ShadowRootHost'
import { SlideMarkup } from './SlideMarkup'
import type { ThumbnailEntry } from './thumbnailEntries'

/** Slides of a smaller aspect get higher thumbnails. */
export const WIDE = 16 / 9
export const ITEM_WIDTH = 118
const BORDER = 2

const fill = { width: '100%', height: '100%', overflow: 'hidden', cursor: 'pointer' }

/** The picture of a slide, or its markup scaled down. */
export function ThumbnailItem({ entry, onClick }: { entry: ThumbnailEntry; onClick?(): void }) {
  const { htmlString, url, blobUrl, slideSize } = entry
  if (url || !htmlString) {
    const address = blobUrl || url || sdkAssets.orvu_images_common_slide_thumbnail_default
    const background = `center / 100% 100% no-repeat url("${address}")`
    return <ShadowRootHost hostStyle={{ ...fill, background }} onClick={onClick} />
  }
  const { width, height } = slideSize
  const scale = width / height < WIDE ? 88 / height : (ITEM_WIDTH - 2 * BORDER) / width
  return (
    <ShadowRootHost hostStyle={{ ...fill, background: '#000' }} onClick={onClick}>
      <SlideMarkup
        html={htmlString}
        style={{ width, height, transform: `scale(${scale})`, transformOrigin: 'top left' }}
      />
    </ShadowRootHost>
  )
}
