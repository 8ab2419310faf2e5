import type { ErrorInfo } from 'react'
import { LoggerClient } from '../channels'

/** Not everything that is thrown knows where it happened; the part that threw it does. */
export const logFault = (error: unknown, { componentStack }: ErrorInfo) =>
  LoggerClient.error('page', error, componentStack)
