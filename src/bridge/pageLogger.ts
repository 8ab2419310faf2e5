import { bridgeMessages } from '@shared/desktopFacts'
import { type LogRecord, ScopedLogger } from '@shared/logger'
import type { PageBridge } from '@shared/page-bridge'

/** Hands every record of the page on to the app's one log file, and its errors to crash reporting. */
export function createPageLogger(shell: PageBridge) {
  const write = ({ args, ...record }: LogRecord) =>
    shell.send(bridgeMessages.log, { ...record, args: args.map(toLogValue) })
  const logger = new ScopedLogger(write, 'renderer')
  logger.setCaptureException((exception) => shell.send(bridgeMessages.exception, toException(exception)))
  return logger
}

/** Also of another window, whose classes are others. */
const isOfKind = (value: unknown, kind: string) => Object.prototype.toString.call(value) === `[object ${kind}]`

const isError = (value: unknown): value is Error => isOfKind(value, 'Error')
const isBrowserError = (value: unknown): value is DOMException => isOfKind(value, 'DOMException')

/** Pages log whatever they hold; only text is sure to reach the other side. */
export function toLogValue(value: unknown): string {
  if (typeof value === 'string') return value
  if (isError(value) || isBrowserError(value)) return value.stack ?? String(value)
  try {
    return JSON.stringify(value) ?? String(value)
  } catch {
    return String(value) // Refers to itself.
  }
}

const toException = (exception: unknown) => (isError(exception) ? exception : toLogValue(exception))
