export { VxBoardService } from './VxBoardService'
