/*
 * Prints through loglevel, with one line prefix and a start level taken from the configuration.
 * The service's own methods go to the root logger, and parts of the program get named loggers,
 * which are kept so that a name gives the same object each time. The constructor must have set up
 * the prefix before named loggers are made, since loglevel hands the root's method factory on to
 * them at creation.
 */
import log from 'loglevel'
import prefix from 'loglevel-plugin-prefix'
import { injectable, orvuDepsContainer, unmanaged } from '../di/container'
import { IConfigService } from '../ids/IConfigService'
import type { ILogService, Logger, LogLevel } from '../ids/ILogService'

const two = (value: number) => String(value).padStart(2, '0')

/** Lines begin like "[09:41:07] WARN stage:". */
const linePrefix: prefix.LoglevelPluginPrefixOptions = {
  template: '[%t] %l %n:',
  levelFormatter: (level) => level.toUpperCase(),
  // The root logger has no name of its own, so its lines would otherwise lack one.
  nameFormatter: (name) => name || 'global',
  // Local time, each part padded to two digits: 9, 41 and 7 become "09:41:07".
  timestampFormatter: (time) => [time.getHours(), time.getMinutes(), time.getSeconds()].map(two).join(':'),
}

/** The root logger, and a logger of its own for every part that asks for one by name. */
@injectable()
export class LogService implements ILogService {
  private loggers: Record<string, Logger> = {}

  /**
   * Both parameters are left to their defaults by the container. The level's default is worked out
   * on construction, so the configuration service must be obtainable by then, unless a level is
   * passed.
   */
  constructor(
    @unmanaged() private logger: log.Logger = log,
    @unmanaged() level: LogLevel = orvuDepsContainer.get(IConfigService).getLogLevel(),
  ) {
    // The plugin must be registered with loglevel's root before `apply`, which throws otherwise.
    prefix.reg(log)
    prefix.apply(logger, linePrefix)
    // `false` keeps the level out of the browser's storage, so the next page load follows the
    // configuration again.
    this.setLevel(level, false)
  }

  trace(...args: unknown[]) {
    this.logger.trace(...args)
  }

  debug(...args: unknown[]) {
    this.logger.debug(...args)
  }

  log(...args: unknown[]) {
    // In loglevel `log` is another name for `debug`, so these lines are dropped from INFO upwards.
    this.logger.debug(...args)
  }

  info(...args: unknown[]) {
    this.logger.info(...args)
  }

  warn(...args: unknown[]) {
    this.logger.warn(...args)
  }

  error(...args: unknown[]) {
    this.logger.error(...args)
  }

  setLevel(level: LogLevel, persist?: boolean) {
    this.logger.setLevel(level, persist)
  }

  getLevel(): LogLevel {
    return this.logger.getLevel()
  }

  enableAll(persist?: boolean) {
    this.logger.enableAll(persist)
  }

  disableAll(persist?: boolean) {
    this.logger.disableAll(persist)
  }

  getLogger(name: string): Logger {
    return (this.loggers[name] ??= log.getLogger(name))
  }

  getLoggers(): Record<string, Logger> {
    // A copy, so that adding or deleting entries leaves the service's record alone; the loggers in
    // it are the shared ones.
    return { ...this.loggers }
  }
}
