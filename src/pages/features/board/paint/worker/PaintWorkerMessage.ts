import type { PaintRecord, PathCommand } from '../data/PaintRecord'
import type { ErasePath } from '../ErasePath'

/** What a canvas asks of its worker. Objects are told apart by their `key`, since halves of one stroke share an id. */
export interface PaintWorkerMessage {
  paint:
    | { type: 'process_data'; operate: 'reset' | 'update'; objs: PaintRecord[] }
    | { type: 'process_data'; operate: 'remove'; objs: number[] }
    | { type: 'process_move'; erasePath: ErasePath }
    | { type: 'process_select'; selectPath: PathCommand[] }
}

/** A stroke that the eraser touched, and what is left of it. */
export interface CutStroke {
  operate: 'delete'
  obj: StrokeStyle & { id: string; key: number }
  segments: { operate: 'add'; path: PathCommand[] }[]
}

export type StrokeStyle = Pick<PaintRecord, 'stroke' | 'strokeWidth' | 'strokeDashArray' | 'strokeMiterLimit'>

export interface LassoAnswer {
  selectKeys: number[]
  selectBoundary: [x: number, y: number, width: number, height: number]
}

/** One for each message, in the same order. */
export type PaintWorkerAnswer =
  | { type: 'process_data'; paint: Record<string, never> }
  | { type: 'process_move'; paint: { productData: CutStroke[] } }
  | { type: 'process_select'; paint: LassoAnswer }
