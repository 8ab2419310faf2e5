export type { BoardCommands, PageChange, PenSettings } from './Boards'
export { getBoardController, getLinuxBoardController } from './getBoardController'
export type { AnnotationState } from './LinuxBoardController'
