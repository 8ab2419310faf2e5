import { provideClassServices } from '@pages/session'
import { getBoardController } from './controller'

export { getBoardController, type BoardCommands } from './controller'

provideClassServices({ boardController: { close: () => void getBoardController().close() } })
