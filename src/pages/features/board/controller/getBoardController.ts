/*
 * Chooses the board controller by platform. Both kinds are built at the first request and then
 * kept, so their callers share one instance and its state; the one for Linux does without the
 * service client.
 */
import { LoggerClient, SystemClient } from '@pages/channels'
import { GlobalStore } from '@pages/stores/global'
import { ChildWindowManager } from '@pages/window-system'
import { BoardController } from './BoardController'
import type { BoardCommands } from './Boards'
import { LinuxBoardController } from './LinuxBoardController'
import { VxBoardClient } from './VxBoardClient'

/**
 * The window manager is looked up at each get, not when this module loads.
 */
const tools = {
  store: GlobalStore,
  system: SystemClient,
  logger: LoggerClient,
  windows: { get: (key: string) => ChildWindowManager.getInstance().get(key) },
}

let ownBoards: LinuxBoardController | undefined
let serviceBoards: BoardController | undefined

export const getLinuxBoardController = () => (ownBoards ??= new LinuxBoardController(tools))

/** The blackboard and the annotation of the desktop, as this platform draws them. Ask for it at every use. */
export function getBoardController(): BoardCommands {
  if (GLOBAL_VARS.platform === 'linux') return getLinuxBoardController()
  return (serviceBoards ??= new BoardController({ ...tools, service: VxBoardClient }))
}
