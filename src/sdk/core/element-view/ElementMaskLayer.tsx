import { useContext, type ReactNode } from 'react'
import { ContainerPureContext } from '../../kernel/container/containerContexts'
import { useService } from '../../kernel/di/useService'
import { translate } from '../../kernel/i18n/translate'
import { IConfigService } from '../../kernel/ids/IConfigService'
import { IElementService } from '../../kernel/ids/IElementService'
import { os } from '../../kernel/utils/os'
import type { ElementModel } from '../../model/ElementModel'
import { ClipMask } from './ClipMask'
import './ElementMaskLayer.css'
import { RegionMaskView, ResizableRegionMask } from './RegionMask'
import { useIsShadowCopy } from './ShadowCopy'
import { withMaskTooltip } from './withMaskTooltip'

const ClipMaskWithTooltip = withMaskTooltip(ClipMask)

/** Covers what the teacher wipes free in class. */
export function ElementMaskLayer({ model, children }: { model: ElementModel; children?: ReactNode }) {
  const isMasked = useService(IElementService).getMaskStatus(model.id)
  const isEditing = useService(IConfigService).getEditMode() === 'edit'
  const { isPure } = useContext(ContainerPureContext)
  const isShadowCopy = useIsShadowCopy()
  if (!isMasked || os.isIOS10_3_3) return <>{children}</>

  if (model.data.getIn('originMaskClipPath')) {
    const Mask = isEditing ? RegionMaskView : ResizableRegionMask
    return <Mask model={model}>{children}</Mask>
  }
  return (
    <ClipMaskWithTooltip
      model={model}
      enableTooltip={isEditing && !isPure && !isShadowCopy}
      tooltipDesc={translate('common.components.mask.tooltipDesc')}
    >
      {children}
    </ClipMaskWithTooltip>
  )
}
