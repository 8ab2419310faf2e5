/*
 * Renders a picture with its loading mask and opens the cropping on a double click. The image is
 * held back until `usePictureSize` yields a size; its load event then removes the mask and tells
 * the frame.
 */
import { useLayoutEffect, useState } from 'react'
import { useIsShadowCopy } from '../../../core/element-view/ShadowCopy'
import { os } from '../../../kernel/utils/os'
import { pictureAddress } from '../../../save-info/links/pictureAddress'
import { Image } from '../../../ui/Image'
import type { PictureModel } from '../PictureModel'
import { PictureLayout, usePictureBoxProps } from './PictureLayout'
import { PictureLoadingMask } from './PictureLoadingMask'
import { usePictureSize } from './usePictureSize'

/** A picture on the stage. */
export function PictureRenderer({ model }: { model: PictureModel }) {
  const { data, ctrlElement } = model
  const imageSize = usePictureSize(model)
  // Stays true once set, so a change of source doesn't bring the mask back.
  const [isLoaded, setIsLoaded] = useState(false)
  const isShadowCopy = useIsShadowCopy()
  const box = usePictureBoxProps(model, imageSize)
  const { width, height } = box

  // A layout effect runs before the browser paints, so the shape paths are told of a new size
  // before it is seen.
  useLayoutEffect(() => {
    ctrlElement.cropCompoundShapePath?.resizeShapePaths({ width, height })
  }, [ctrlElement, width, height])

  const cropInEditMode = () => {
    // A double click does nothing outside edit mode, on a locked picture or on mobile.
    if (ctrlElement.isInEditMode() && !ctrlElement.getIsLocked() && !os.isMobile) void ctrlElement.crop()
  }
  const source = data.getIn('source')
  return (
    <PictureLayout model={model} isLoading={!isLoaded}>
      {source && imageSize && (
        <Image
          {...box}
          src={source._type === 'HttpUri' ? source.url : undefined}
          originSrc={pictureAddress(source, false)}
          onLoad={() => setIsLoaded(true)}
          onDoubleClick={cropInEditMode}
        />
      )}
      {!isLoaded && !isShadowCopy && <PictureLoadingMask />}
    </PictureLayout>
  )
}
