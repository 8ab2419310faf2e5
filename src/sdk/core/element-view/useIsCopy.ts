import { useContext } from 'react'
import { ContainerPureContext } from '../../kernel/container/containerContexts'
import { useIsShadowCopy } from './ShadowCopy'

/**
 * Whether the view is a thumbnail or a shadow. The element itself is drawn elsewhere: its view keeps the text editor and
 * tells the model what it has measured.
 */
export function useIsCopy(): boolean {
  const { isPure } = useContext(ContainerPureContext)
  const isShadowCopy = useIsShadowCopy()
  return isPure || isShadowCopy
}
