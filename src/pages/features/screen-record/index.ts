export { ScreenRecordService } from './screenRecordService'
