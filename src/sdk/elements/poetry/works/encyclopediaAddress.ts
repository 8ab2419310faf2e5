import { orvuDepsContainer } from '../../../kernel/di/container'
import { IConfigService } from '../../../kernel/ids/IConfigService'

export function encyclopediaAddress(title: string): string {
  const { options } = orvuDepsContainer.get(IConfigService).config
  return `${options?.encyclopediaUrl}${title}`
}
