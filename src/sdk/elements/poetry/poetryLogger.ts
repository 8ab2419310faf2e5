/*
 * Fetches the poetry logger from the container at each call.
 */
import { orvuDepsContainer } from '../../kernel/di/container'
import { ILogService, LoggerName } from '../../kernel/ids/ILogService'

export const poetryLogger = () => orvuDepsContainer.get(ILogService).getLogger(LoggerName.POETRY)
