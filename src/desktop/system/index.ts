export { captureFolder, injectSystemService, SystemService } from './SystemService'
