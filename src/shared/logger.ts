export type LogLevel = 'info' | 'warn' | 'debug' | 'error'

export interface LogRecord {
  level: LogLevel
  /** "app" or "app:iotService". */
  scope: string
  args: unknown[]
}

/**
 * What everybody logs through, in the desktop process and in pages. Pass a tag first, then values:
 * `logger.info('openApp', 'click-tray')`.
 */
export interface Logger {
  info(...args: unknown[]): void
  warn(...args: unknown[]): void
  debug(...args: unknown[]): void
  /** Written and sent to crash reporting. */
  error(...args: unknown[]): void
  errorWithNoCaptureException(...args: unknown[]): void
}

/** Reports one exception to the crash reporter. */
export type CaptureException = (exception: unknown) => void

/** A logger with a scope of its own. Each process gives it a place to write to. */
export class ScopedLogger implements Logger {
  private capture?: CaptureException

  constructor(
    private readonly write: (record: LogRecord) => void,
    private readonly lscope: string,
    private readonly subScope = '',
  ) {}

  info(...args: unknown[]) {
    this.record('info', args)
  }

  warn(...args: unknown[]) {
    this.record('warn', args)
  }

  debug(...args: unknown[]) {
    this.record('debug', args)
  }

  error(...args: unknown[]) {
    this.record('error', args)
    this.capture?.(args.length === 1 ? args[0] : args.map(String).join(' '))
  }

  errorWithNoCaptureException(...args: unknown[]) {
    this.record('error', args)
  }

  setCaptureException(capture: CaptureException) {
    this.capture = capture
  }

  /** A logger of the same scope with another sub-scope. Its errors are written, not reported. */
  scope(name: string): ScopedLogger {
    return new ScopedLogger(this.write, this.lscope, name)
  }

  private record(level: LogLevel, args: unknown[]) {
    this.write({ level, scope: this.subScope ? `${this.lscope}:${this.subScope}` : this.lscope, args })
  }
}
