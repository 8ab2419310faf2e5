export { AppUpdateService } from './AppUpdateService'
