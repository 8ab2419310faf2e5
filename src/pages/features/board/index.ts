export { getBoardController, type BoardCommands } from './controller'
