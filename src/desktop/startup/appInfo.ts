import { AppName } from '@shared/window-keys'
import packageFile from '../../../package.json'

export const appInfo = {
  name: AppName.dare,
  version: packageFile.version,
  /** Counts the builds of one version. */
  versionCode: 1,
}
