import { useService } from '../../../kernel/di/useService'
import { IConfigService } from '../../../kernel/ids/IConfigService'
import { useIsTextCopy } from '../../../text-layer/useIsTextCopy'

/** False while playing, and in thumbnails. */
export function useCanEditContent(): boolean {
  const isEditMode = useService(IConfigService).isEditMode()
  return !useIsTextCopy() && isEditMode
}
