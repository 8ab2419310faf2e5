import { AppEnvConfig } from '@pages/gateway/appEnvConfig'

const page = (path: string) => AppEnvConfig.servers.user.url + path

/** Pages of the school's platform that open in the system's browser. */
export const webPages = {
  account: page(''),
  deviceManagementPlatformUrl: page('/#/terminal/all_group'),
  /** Where a school keeps its classes and students. */
  orgCenterUrl: page('/#/orgCenter'),
  helpDocUrl: page('/help'),
  /** Scanned with a phone. */
  deviceBinding: page('/device/bind'),
}
