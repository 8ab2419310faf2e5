import { webAddress } from '@shared/judgeAddress'
import { orvuDepsContainer } from '../../kernel/di/container'
import { IConfigService } from '../../kernel/ids/IConfigService'

/** The address of a page that plays activities. */
export function activityPageUrl(path: string): string {
  const { activityPageHost = location.host } = orvuDepsContainer.get(IConfigService).config.options ?? {}
  return webAddress(`//${activityPageHost}${path}`) ?? ''
}
