export { injectLogger, LoggerService } from './LoggerService'
