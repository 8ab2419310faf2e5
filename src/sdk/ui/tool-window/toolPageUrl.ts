import type { ToolServers } from '../../kernel/config/SdkConfig'
import { orvuDepsContainer } from '../../kernel/di/container'
import { IConfigService } from '../../kernel/ids/IConfigService'

/** Of the pages that are tried out on a server other than that of the extensions. */
const testServers: Record<string, keyof NonNullable<ToolServers['test']>> = {
  '/embedpc3/simulation': 'experiments',
  '/extend/dictationVChinese': 'experiments',
  '/embedpc3/cola': 'videos',
  '/extend/videoList': 'videos',
}

/** The address of one of the maker's tool pages: at the host's own server, or else at the maker's. */
export function toolPageUrl(path: string): string {
  const config = orvuDepsContainer.get(IConfigService)
  return (config.getThirdResourceUrl() || makersServer(path, ['test'])) + path
}

/** The question bank and the editor for physics diagrams lie at the maker's, wherever the host has the other tools. */
export function extensionPageUrl(path: string): string {
  return makersServer(path, ['test', 'development']) + path
}

/** Without a server the pages lie beside this one. */
function makersServer(path: string, testEnvironments: string[]): string {
  const config = orvuDepsContainer.get(IConfigService)
  const { production = '', test = {} } = config.config.options?.toolServers ?? {}
  const [page] = path.split(/[?#]/)
  const isTest = testEnvironments.includes(config.getEnvironment() ?? '')
  return (isTest && test[testServers[page] ?? 'extensions']) || production
}
