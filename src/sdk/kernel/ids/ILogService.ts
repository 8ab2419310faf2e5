import type { ServiceId } from '../di/container'

export enum LogLevel {
  TRACE = 0,
  DEBUG = 1,
  INFO = 2,
  WARN = 3,
  ERROR = 4,
  SILENT = 5,
}

export enum LoggerName {
  SELECTION = 'selection',
  CONTAINER_HOC = 'containerHOC',
  WIDGET = 'widget',
  REF_CONTAINER = 'refContainer',
  STAGE = 'stage',
  SLIDE = 'slide',
  ORVU_V2_SDK_ADAPTER = 'orvuV2SdkAdapter',
  STORAGE = '[storage]',
  CLIPBOARD = 'clipboard',
  SYNC = '[sync]',
  DrawLayer = 'drawLayer',
  ALIGN = 'alignService',
  TEXT = 'text',
  ORVU_PLAY = 'orvuPlay',
  PINYIN = 'PinyinCard',
  HANZI = 'HanziCard',
  POETRY = 'POETRY',
  RULED_PAPER = 'RULED_PAPER',
  ENGLISH_WORD_CARD = 'ENGLISH_WORD_CARD',
  DOM_EVENT_LISTENER = 'domEventListener',
  DEBUG_TOOL = 'DEBUG_TOOL',
  VOCABULARY_PAGE = 'VocabularyPage',
  PLUGIN_LOADER = 'PLUGIN_LOADER',
  SCREENSHOT = 'SCREENSHOT',
  TOPIC = 'topic',
  TABLE = 'Table',
  SHAPE = 'Shape',
}

/** Prints the calls of its own level and of every higher one. */
export interface Logger {
  trace(...args: unknown[]): void
  debug(...args: unknown[]): void
  /** At the level of `debug`. */
  log(...args: unknown[]): void
  info(...args: unknown[]): void
  warn(...args: unknown[]): void
  error(...args: unknown[]): void
  setLevel(level: LogLevel, persist?: boolean): void
  getLevel(): LogLevel
  enableAll(persist?: boolean): void
  disableAll(persist?: boolean): void
}

export interface ILogService extends Logger {
  /** Made on the first request, the same one afterwards. Services take theirs in the constructor. */
  getLogger(name: string): Logger
  /** Every named logger made so far. */
  getLoggers(): Record<string, Logger>
}
export const ILogService: ServiceId<ILogService> = Symbol('ILogService')
