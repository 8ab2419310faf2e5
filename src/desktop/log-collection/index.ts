export { LogUploaderService } from './LogUploaderService'
