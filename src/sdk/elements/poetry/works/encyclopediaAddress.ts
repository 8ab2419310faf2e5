/*
 * Puts a title directly behind the encyclopaedia address that the configuration gives.
 */
import { serviceAccessor } from '../../../kernel/di/serviceAccessor'

export function encyclopediaAddress(title: string): string {
  const { options } = serviceAccessor.configService.config
  return `${options?.encyclopediaUrl}${title}`
}
