import { orvuDepsContainer } from '../../kernel/di/container'
import { IConfigService } from '../../kernel/ids/IConfigService'

/** The address of one of the maker's tool pages. Without a host of their own they lie beside this page. */
export function toolPageUrl(path: string): string {
  return (orvuDepsContainer.get(IConfigService).getThirdResourceUrl() ?? '') + path
}

/** The question bank and the editor for physics diagrams have a server of their own, wherever the other tools are. */
export function extensionPageUrl(path: string): string {
  return (orvuDepsContainer.get(IConfigService).config.options?.extensionPagesUrl ?? '') + path
}
