export { YkrCppService } from './YkrCppService'
