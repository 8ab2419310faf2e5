import { useContext } from 'react'
import { useIsShadowCopy } from '../core/element-view/ShadowCopy'
import { ContainerPureContext } from '../kernel/container/containerContexts'

/** Whether the text is drawn for a thumbnail or a shadow. The element itself, drawn elsewhere, keeps the editor. */
export function useIsTextCopy(): boolean {
  const { isPure } = useContext(ContainerPureContext)
  const isShadowCopy = useIsShadowCopy()
  return isPure || isShadowCopy
}
