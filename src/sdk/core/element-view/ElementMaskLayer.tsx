import { useContext, type ReactNode } from 'react'
import { useService } from '../../kernel/di/useService'
import { IConfigService } from '../../kernel/ids/IConfigService'
import { IElementService } from '../../kernel/ids/IElementService'
import { ContainerPureContext } from '../../kernel/container/containerContexts'
import { os } from '../../kernel/utils/os'
import type { ElementModel } from '../../model/ElementModel'
import './ElementMaskLayer.css'
import { MaskOutlines } from './MaskOutlines'
import { useIsShadowCopy } from './ShadowCopy'
import { useMaskClip } from './useMaskClip'
import { useMaskResize } from './useMaskResize'
import { useMaskTooltip } from './useMaskTooltip'

/**
 * Covers what the teacher wipes free in class: the whole element, or regions of it such as words of a text. The content
 * keeps its place in the tree, so that a text goes on being edited while its masks come and go.
 */
export function ElementMaskLayer({ model, children }: { model: ElementModel; children?: ReactNode }) {
  const isMasked = useService(IElementService).getMaskStatus(model.id) && !os.isIOS10_3_3
  const isEditing = useService(IConfigService).getEditMode() === 'edit'
  const { isPure } = useContext(ContainerPureContext)
  const isShadowCopy = useIsShadowCopy()
  const { data } = model
  const hasRegions = isMasked && Boolean(data.getIn('originMaskClipPath'))
  // While editing, the element itself fits its regions to its size.
  const resize = useMaskResize(model, isMasked && !(hasRegions && isEditing))
  const clip = useMaskClip(model, { isMasked, hasRegions, ...resize })
  const tooltip = useMaskTooltip(isMasked && !hasRegions && isEditing && !isPure && !isShadowCopy)
  return (
    <>
      {hasRegions && <MaskOutlines model={model} scale={resize.scale} />}
      <div className={clip?.className} style={clip?.style} {...tooltip.handlers}>
        {children}
      </div>
      {clip?.definition}
      {tooltip.view}
    </>
  )
}
