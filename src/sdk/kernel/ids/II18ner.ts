import type { ServiceId } from '../di/container'
import type { Locale } from './ComponentDescriptor'

export interface I18nOptions {
  lng?: string
  fallbackLng?: string
  debug?: boolean
}

/** The SDK's texts. Keys read "drawLayer:deleteKeyPoint". */
export interface II18ner {
  init(options?: I18nOptions): void
  addResources(locale: Locale): void
  changeLanguage(language: string, callback?: () => void): void
  formatMessage(key: string): string
  getFormatMessageWithPrefix(language: string, namespace: string, keyPrefix: string): (key: string) => string
}
export const II18ner: ServiceId<II18ner> = Symbol('II18ner')
