import { useService } from '../../../../kernel/di/useService'
import { IConfigService } from '../../../../kernel/ids/IConfigService'
import { os } from '../../../../kernel/utils/os'
import { useIsTextCopy } from '../../../../text-layer/useIsTextCopy'

/** Whether the texts take the caret and the selection. Thumbnails and lessons only show them. */
export function useCanEditTexts(): boolean {
  const config = useService(IConfigService)
  const isCopy = useIsTextCopy()
  return config.isEditMode() && !config.isLite() && !os.isMobile && !isCopy
}
