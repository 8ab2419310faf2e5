/*
 * Renders a picture from its stored data alone and reports its id to the surrounding container
 * when the image has loaded, has failed or has no source. The image size is taken from the
 * metadata and may be undefined, as nothing is measured here. A shadow copy reports to an empty
 * function.
 */
import { useContext, useEffect, useState } from 'react'
import { sdkAssets } from '../../../assets/sdkAssets'
import { useIsShadowCopy } from '../../../core/element-view/ShadowCopy'
import { ContainerLoadedContext } from '../../../kernel/container/containerContexts'
import { os } from '../../../kernel/utils/os'
import type { BlobUri, HttpUri } from '../../../save-info/links/links'
import { pictureAddress } from '../../../save-info/links/pictureAddress'
import { PureImage } from '../../../ui/PureImage'
import type { PictureModel } from '../PictureModel'
import { PictureLayout, usePictureBoxProps } from './PictureLayout'

/** Phones and tablets run out of memory over larger files. */
const LARGEST_ON_MOBILE_BYTES = 10 * 1024 * 1024

/**
 * On mobile, a file of 11 MiB gets the placeholder unless it has a `miniUrl` that differs from
 * `originUrl`. An unknown size counts as 0 and therefore passes.
 */
function addressesOf(source: HttpUri | BlobUri) {
  const { miniUrl, originUrl, _extraInfo } = source
  const hasSmallVersion = Boolean(miniUrl) && miniUrl !== originUrl
  if (os.isMobile && !hasSmallVersion && (_extraInfo?.size ?? 0) > LARGEST_ON_MOBILE_BYTES)
    return { src: sdkAssets['orvu_images_slide_phone-preview'] }
  return { src: source.url || pictureAddress(source, false), miniSrc: miniUrl || undefined }
}

/** A picture in a thumbnail or preview. One that fails counts as loaded, so that the rest can be shown. */
export function PicturePureRenderer({ model }: { model: PictureModel }) {
  const { data, id } = model
  const { getLoaded } = useContext(ContainerLoadedContext)
  const isShadowCopy = useIsShadowCopy()
  // The initialiser runs on mounting only, so `report` stays the same function and the effect
  // below isn't triggered again by a new one.
  const [report] = useState(() => (isShadowCopy ? () => {} : getLoaded()))
  const box = usePictureBoxProps(model, data.getIn('metaData')?.pictureSize)
  const source = data.getIn('source')
  const hasSource = Boolean(source)
  // Without a source no image is rendered that could fire `onLoad` or `onError`, so the effect has
  // to report instead.
  useEffect(() => {
    if (!hasSource) report(id)
  }, [hasSource, report, id])

  const reportLoaded = () => report(id)
  return (
    <PictureLayout model={model}>
      {source && <PureImage {...box} {...addressesOf(source)} onLoad={reportLoaded} onError={reportLoaded} />}
    </PictureLayout>
  )
}
