/*
 * Finds the pixel size of a picture's image. A stored size is used at once; otherwise the image is
 * read and measured, and the result goes into the model, which supplies it from then on. If that
 * fails, the element's own size serves as a local substitute. A second effect gives a picture
 * without a display region one that covers the whole image. Shadow copies run neither effect's
 * work, so they change nothing in the model.
 */
import { useEffect, useState } from 'react'
import { useIsShadowCopy } from '../../../core/element-view/ShadowCopy'
import type { Size } from '../../../kernel/base/PositionInfo'
import { orvuDepsContainer } from '../../../kernel/di/container'
import { serviceAccessor } from '../../../kernel/di/serviceAccessor'
import { IHistoryService } from '../../../kernel/ids/IHistoryService'
import { ILogService } from '../../../kernel/ids/ILogService'
import { readImgUrlAsync } from '../../../kernel/utils/pictures'
import { pictureAddress } from '../../../save-info/links/pictureAddress'
import type { PictureModel } from '../PictureModel'
import { DisplayRegionKind } from '../pictureRecords'

async function measure(address: string) {
  const { blob, width, height } = await readImgUrlAsync(address, undefined, false)
  // What can't be decoded measures 1 x 1. Kept, that would cut the picture down to one pixel for good.
  if (width === 1 && height === 1) throw new Error(`${address} is no image.`)
  return { size: { width, height }, fileSize: blob.size }
}

/** Old coursewares don't say how large the image is; it is found out once, without a step to undo. */
function keepSize({ data, ctrlElement }: PictureModel, size: Size, fileSize: number) {
  const region = data.getIn('displayRegion')
  serviceAccessor.historyService.doWithNotRecordAction(() => {
    ctrlElement.setMetaData(size, fileSize)
    // A missing region is left to the second effect of the hook, and other shapes stay as they
    // are.
    if (region?._type !== 'Rectangle') return
    // A region of 800 x 600 on an image of 640 x 480 shrinks to 640 x 480; its `x` and `y` are
    // kept.
    const width = Math.min(region.width, size.width)
    const height = Math.min(region.height, size.height)
    ctrlElement.setDisplayRegionDirectly({ ...region, width, height })
  })
}

/** The size of the image in pixels; nothing while it isn't known. */
export function usePictureSize(model: PictureModel): Size | undefined {
  const { data, ctrlElement } = model
  const isShadowCopy = useIsShadowCopy()
  const [fallback, setFallback] = useState<Size>()
  const known = data.getIn('metaData')?.pictureSize
  const source = data.getIn('source')
  const address = source && pictureAddress(source, false)

  useEffect(() => {
    // `known` is also a dependency, so the effect runs again after the size is stored and stops
    // here.
    if (known || !address || isShadowCopy) return
    measure(address).then(
      ({ size, fileSize }) => keepSize(model, size, fileSize),
      (error: unknown) => {
        orvuDepsContainer.get(ILogService).error('probe image size error, use fallback picture size', error)
        // Kept in this component only and never stored, so a later mount measures again.
        setFallback(data.getSome(['width', 'height']))
      },
    )
  }, [model, data, address, known, isShadowCopy])

  const region = data.getIn('displayRegion')
  useEffect(() => {
    // Waits for `known` and not for the fallback, so a substitute size never ends up in a stored
    // region.
    if (!known || region || isShadowCopy) return
    orvuDepsContainer
      .get(IHistoryService)
      .doWithNotRecordAction(() => ctrlElement.setDisplayRegion(DisplayRegionKind.Rectangle, { x: 0, y: 0, ...known }))
  }, [ctrlElement, known, region, isShadowCopy])

  return known ?? fallback
}
