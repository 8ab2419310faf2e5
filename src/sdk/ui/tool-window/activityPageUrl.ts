import { webAddress } from '@shared/judgeAddress'
import { orvuDepsContainer } from '../../kernel/di/container'
import { IConfigService } from '../../kernel/ids/IConfigService'

/** The address of a page that plays activities. Their server may be named with its scheme. */
export function activityPageUrl(path: string): string {
  const { activityPageHost = location.origin } = orvuDepsContainer.get(IConfigService).config.options ?? {}
  const server = activityPageHost.includes('//') ? activityPageHost : `//${activityPageHost}`
  return webAddress(server + path) ?? ''
}
