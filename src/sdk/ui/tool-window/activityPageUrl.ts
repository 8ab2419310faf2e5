import { orvuDepsContainer } from '../../kernel/di/container'
import { IConfigService } from '../../kernel/ids/IConfigService'

/** The address of a page that plays activities. Without a scheme, so that it has that of the player's page. */
export function activityPageUrl(path: string): string {
  const { activityPageHost = location.host } = orvuDepsContainer.get(IConfigService).config.options ?? {}
  return `//${activityPageHost}${path}`
}
