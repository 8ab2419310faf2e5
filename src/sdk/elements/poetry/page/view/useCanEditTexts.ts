import { useService } from '../../../../kernel/di/useService'
import { IConfigService } from '../../../../kernel/ids/IConfigService'
import { os } from '../../../../kernel/utils/os'
import { useIsCopy } from '../../../../core/element-view/useIsCopy'

/** Whether the texts take the caret and the selection. Thumbnails and lessons only show them. */
export function useCanEditTexts(): boolean {
  const config = useService(IConfigService)
  const isCopy = useIsCopy()
  return config.isEditMode() && !config.isLite() && !os.isMobile && !isCopy
}
