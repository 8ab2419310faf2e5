import type { ILogService, LogLevel } from '../kernel/ids/ILogService'

/** Changes what one logger prints, or all of them when no name is given. */
export class LoggerDebugTool {
  constructor(private logService: ILogService) {}

  setLevel(level: LogLevel, name?: string, persist?: boolean) {
    this.loggers(name).forEach((logger) => logger.setLevel(level, persist))
  }

  enableAll(name?: string) {
    this.loggers(name).forEach((logger) => logger.enableAll())
  }

  disableAll(name?: string) {
    this.loggers(name).forEach((logger) => logger.disableAll())
  }

  private loggers(name?: string) {
    if (name) return [this.logService.getLogger(name)]
    return [this.logService, ...Object.values(this.logService.getLoggers())]
  }
}
