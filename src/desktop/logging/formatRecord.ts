/*
 * Turns a log record into the text that `LogFile` writes down.
 */
import type { LogRecord } from '@shared/logger'
import dayjs from 'dayjs'
import { inspect } from 'node:util'

const inLog = { depth: 6, breakLength: Infinity, maxStringLength: 10_000, maxArrayLength: 200 }

/** "2026-12-21 08:30:00.125 [info] (app:iotService) connecting iot...." */
export function formatRecord({ level, scope, args }: LogRecord, at = new Date()): string {
  // Strings go in unquoted and uncut, the limits count for inspected values: `'rooms', { n: 12 }`
  // becomes `rooms { n: 12 }`.
  const texts = args.map((arg) => (typeof arg === 'string' ? arg : inspect(arg, inLog)))
  return `${dayjs(at).format('YYYY-MM-DD HH:mm:ss.SSS')} [${level}] (${scope}) ${texts.join(' ')}`
}
