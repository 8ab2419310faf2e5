/*
 * Fetches the logger at each call, not while the module loads.
 */
import { orvuDepsContainer } from '../../kernel/di/container'
import { ILogService, LoggerName } from '../../kernel/ids/ILogService'

export const hanziLogger = () => orvuDepsContainer.get(ILogService).getLogger(LoggerName.HANZI)
