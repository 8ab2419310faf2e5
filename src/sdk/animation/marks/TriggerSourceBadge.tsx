import type { ReactNode } from 'react'
import { sdkAssets } from '../../assets/sdkAssets'
import { useService } from '../../kernel/di/useService'
import { IAnimationService } from '../../kernel/ids/IAnimationService'
import type { ElementModel } from '../../model/ElementModel'
import './marks.css'
import { useLatest } from './useLatest'

/** Shows that a click on the element plays something. */
export function TriggerSourceBadge({ element, children }: { element: ElementModel; children?: ReactNode }) {
  const animationService = useService(IAnimationService)
  const { animation } = animationService
  const isPreviewing = useLatest(animation.onAnimationPreviewingChange, () => animation.getIsAnimationPreviewing())
  const isSource = useLatest(animationService.onAnimationCollectionChange, () => {
    const { elements = {} } = animationService.getElementAnimationCollection()
    return Object.hasOwn(elements, element.data.get('id') ?? '')
  })
  return (
    <>
      {children}
      {isSource && !isPreviewing && (
        <img
          className="orvu-animation-trigger-badge"
          src={sdkAssets.orvu_images_common_ic_hyperlink}
          alt="触发源"
          data-orvu-cursor="pointer"
        />
      )}
    </>
  )
}
