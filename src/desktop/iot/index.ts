export { injectIotService, IotService } from './IotService'
