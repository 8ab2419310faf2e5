import { type CaptureException, type Logger, type LogRecord, ScopedLogger } from '@shared/logger'
import { createDecorator } from '@shared/registry'
import type { Shell } from '@shell/types'
import { basename, dirname, join } from 'node:path'
import { setTimeout as wait } from 'node:timers/promises'
import { injectShell } from '../startup/desktopShell'
import { formatRecord } from './formatRecord'
import { LogFile } from './LogFile'
import { removeOldLogs } from './removeOldLogs'
import { SourcePlaces } from './sourcePlaces'

/** The desktop process's logger. Modules make one of their own from it: `logger.scope('iotService')`. */
@injectShell
export class LoggerService implements Logger {
  private readonly file: LogFile
  private readonly root: ScopedLogger
  private readonly places = new SourcePlaces()

  constructor(shell: Shell) {
    this.file = new LogFile(join(shell.app.path('userData'), 'logs', 'app.log'))
    this.root = new ScopedLogger(this.write, 'app')
  }

  /** Also for records that come from pages. */
  readonly write = (record: LogRecord) => {
    const line = formatRecord(record)
    if (!this.places.isIn(line)) return this.file.write(line)
    this.places.name(line, (named) => this.file.write(named))
  }

  info = (...args: unknown[]) => this.root.info(...args)
  warn = (...args: unknown[]) => this.root.warn(...args)
  debug = (...args: unknown[]) => this.root.debug(...args)
  error = (...args: unknown[]) => this.root.error(...args)
  errorWithNoCaptureException = (...args: unknown[]) => this.root.errorWithNoCaptureException(...args)
  scope = (name: string) => this.root.scope(name)

  setCaptureException(capture: CaptureException) {
    this.capture = capture
    this.root.setCaptureException(capture)
  }

  /** Reports an exception, also one of a page, without writing it down. */
  capture: CaptureException = () => {}

  /** Log housekeeping; waits until the start is over. */
  async checkArchivelog() {
    await wait(3000)
    await removeOldLogs(dirname(this.file.path), basename(this.file.path))
  }
}

export const injectLogger = createDecorator(LoggerService)
