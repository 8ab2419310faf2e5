import type { ChannelContract } from './channelContract'

/** "blackboard", or the annotation of the desktop. */
export type BoardType = string
export type BoardId = string | number

export interface BoardPen {
  penColor?: string
  penWeight?: number
  /** Handwriting becomes text. */
  ocr?: boolean
}

export interface OpenBoardOptions extends BoardPen {
  id: BoardId
  boardType: BoardType
  topmost?: boolean
  mode?: string
  background?: unknown
}

/** The boards that Windows draws with a program of its own. No command fails; elsewhere they do nothing. */
export interface VxBoardCommands {
  /** Answers with the native handle of the board's window, nothing when the board didn't open. */
  open(options: OpenBoardOptions): Promise<{ windowHandle?: number } | undefined>
  show(board: { id: BoardId; boardType: BoardType }): Promise<{ windowHandle?: number } | undefined>
  hide(board: { id: BoardId }): Promise<void>
  close(board: { id: BoardId }): Promise<void>
  switchMode(board: { id: BoardId; mode: string }): Promise<void>
  /** Pages count from 0. */
  changePage(board: { id: BoardId; pageNum: number }): Promise<void>
  undo(board: { id: BoardId }): Promise<void>
  updatePenConfig(board: BoardPen & { id: BoardId }): Promise<void>
  clear(board: { id: BoardId }): Promise<void>
}

export const vxBoardChannel: ChannelContract<VxBoardCommands> = {
  name: 'vxBoard',
  commands: {
    open: 'invoke',
    show: 'invoke',
    hide: 'invoke',
    close: 'invoke',
    switchMode: 'invoke',
    changePage: 'invoke',
    undo: 'invoke',
    updatePenConfig: 'invoke',
    clear: 'invoke',
  },
}
