export type BoardType = 'blackboard' | 'desktop'

export enum BoardPenColor {
  RED = '#F14426',
  ORANGE = '#FF810B',
  YELLOW = '#FFC044',
  GREEN = '#1CDF2D',
  SKY_BLUE = '#00FEFF',
  BLUE = '#006EE6',
  PURPLE = '#E251FF',
  WHITE = '#FFFFFF',
  BLACK = '#000000',
}

/** Width of the pen in pixels. */
export enum BoardPenWeight {
  MIN = 3,
  MED = 6,
  MAX = 12,
}

export enum BoardMode {
  PEN = 'pen',
  ERASER = 'eraser',
  DEFAULT = 'transparency',
  MORE = 'more',
}

/** One board: the blackboard, or the annotation of the desktop. */
export interface BoardConfig {
  id: string
  boardType: BoardType
  penColor: BoardPenColor
  penWeight: BoardPenWeight
  mode: BoardMode
  topmost: boolean
  /** Handwriting recognition, which only the board service offers. */
  ocr: boolean
  background?: string
  /** `page` counts from 1. */
  pager: { page: number; total: number }
  /** Native handle of the board service's window. */
  windowHandle?: unknown
  showMenu?: boolean
  /** One canvas for each page, in page order, where the board is drawn by a page. */
  canvasIds?: string[]
}
