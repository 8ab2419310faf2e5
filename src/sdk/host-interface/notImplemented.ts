import { orvuDepsContainer } from '../kernel/di/container'
import { ILogService, LoggerName } from '../kernel/ids/ILogService'

/** Hosts may still call what this interface no longer serves. They are told so, and nothing else happens. */
export function notImplemented() {
  orvuDepsContainer.get(ILogService).getLogger(LoggerName.ORVU_V2_SDK_ADAPTER).warn('Method not implemented.')
}
