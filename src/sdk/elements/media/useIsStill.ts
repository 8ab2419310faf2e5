import { useIsShadowCopy } from '../../core/element-view/ShadowCopy'
import { useService } from '../../kernel/di/useService'
import { IConfigService } from '../../kernel/ids/IConfigService'

/** Whether only the look is asked for: a shadow makes no sound, and the light player plays no media. */
export function useIsStill(): boolean {
  const isShadowCopy = useIsShadowCopy()
  return useService(IConfigService).isLite() || isShadowCopy
}
