/*
 * Asks the container for the logger anew at each call, not at import.
 */
import { orvuDepsContainer } from '../../kernel/di/container'
import { ILogService, LoggerName } from '../../kernel/ids/ILogService'

export const wordCardLogger = () => orvuDepsContainer.get(ILogService).getLogger(LoggerName.ENGLISH_WORD_CARD)
