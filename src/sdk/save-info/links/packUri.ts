import { orvuDepsContainer } from '../../kernel/di/container'
import { IConfigService } from '../../kernel/ids/IConfigService'

const packPrefix = 'pack://application:,,,/Vellorax.Resources;component/Resources/'
/** Folders of the resource pack that are on the web too. */
const folders = ['VuravadOvezi']

/** The web address of a resource in the desktop application's pack, or an empty text. */
export function packUriToHttpUrl(uri: string): string {
  const folder = folders.find((name) => uri.startsWith(packPrefix + name))
  if (!folder) return ''
  const { staticResourceUrl = '/static/orvu' } = orvuDepsContainer.get(IConfigService).config.options ?? {}
  return staticResourceUrl + uri.slice(packPrefix.length + folder.length)
}
