export { ClipboardService } from './ClipboardService'
