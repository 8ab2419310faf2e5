/*
 * Allows editing only in edit mode and outside copies of the element.
 */
import { useService } from '../../../kernel/di/useService'
import { IConfigService } from '../../../kernel/ids/IConfigService'
import { useIsCopy } from '../../../core/element-view/useIsCopy'

/** False while playing, and in thumbnails. */
export function useCanEditContent(): boolean {
  const isEditMode = useService(IConfigService).isEditMode()
  // The hook stands first so that it runs on every render, whatever the mode.
  return !useIsCopy() && isEditMode
}
