import { createInstance, type i18n, type LoggerModule } from 'i18next'
import { merge } from 'lodash-es'
import { injectable, orvuDepsContainer } from '../di/container'
import type { Locale } from '../ids/ComponentDescriptor'
import type { I18nOptions, II18ner } from '../ids/II18ner'
import { ILogService } from '../ids/ILogService'
import { sdkTexts } from './sdkTexts'

const defaults = {
  lng: 'en',
  fallbackLng: 'en',
  debug: true,
  // Texts are looked up on the line after they were added.
  initAsync: false,
  interpolation: { escapeValue: false },
  resources: sdkTexts,
}

/** What the library has to say goes through the SDK's own log, whose level decides whether it shows. */
const logger: LoggerModule = {
  type: 'logger',
  log: (args) => orvuDepsContainer.get(ILogService).debug(...args),
  warn: (args) => orvuDepsContainer.get(ILogService).warn(...args),
  error: (args) => orvuDepsContainer.get(ILogService).error(...args),
}

@injectable()
export class I18ner implements II18ner {
  private isInit = false
  private texts: i18n = createInstance()

  init(options: I18nOptions = {}) {
    void this.texts.use(logger).init(merge({}, defaults, options))
    this.isInit = true
  }

  addResources(locale: Locale) {
    const texts = this.initialized()
    if (!locale) throw notInitialized()
    for (const [language, entries] of Object.entries(locale.lang))
      texts.addResources(language, locale.namespace, entries)
  }

  changeLanguage(language: string, callback?: () => void) {
    void this.initialized().changeLanguage(language, () => callback?.())
  }

  formatMessage(key: string): string {
    return this.initialized().t(key)
  }

  getFormatMessageWithPrefix(language: string, namespace: string, keyPrefix: string): (key: string) => string {
    const text = this.initialized().getFixedT(language, namespace, keyPrefix)
    return (key) => text(key)
  }

  private initialized(): i18n {
    if (!this.isInit) throw notInitialized()
    return this.texts
  }
}

function notInitialized() {
  return new Error('i18next instance is not initialized, you should call I18ner.init() first.')
}
