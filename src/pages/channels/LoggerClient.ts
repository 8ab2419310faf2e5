import type { Logger } from '@shared/logger'
import { createRndBwChannel } from './RndBwChannel'

const channel = createRndBwChannel('logger')

/** Writes into the app's one log file. Pass a tag first, then values. */
export const LoggerClient: Logger = {
  info: (...args) => channel.call('info', args),
  warn: (...args) => channel.call('warn', args),
  debug: (...args) => channel.call('debug', args),
  error: (...args) => channel.call('error', args),
  errorWithNoCaptureException: (...args) => channel.call('errorWithNoCaptureException', args),
}
